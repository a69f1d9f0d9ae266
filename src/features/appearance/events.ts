declare module '#app/App' {
  interface Application {
    /** While true, a portal's theme is not applied when its settings arrive. */
    disableTheme?: boolean;
  }
}
