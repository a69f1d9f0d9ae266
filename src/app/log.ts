/** Writes a text, and a record as JSON, to the console. Callers use `App.log`, which checks `App.debug_mode`. */
export function writeLog(text: string, record?: object): void {
  try {
    console.log(text);
    if (record) console.log(JSON.stringify(record));
  } catch (error) {
    console.log('error logging ', error);
  }
}
