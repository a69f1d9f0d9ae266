import { registerHome } from '#view/modules';

/** Registers the home screen. Returns a function that stops the feature. */
export function startHome(): () => void {
  registerHome(async () => (await import('./frame/GlowhallPresenter')).GlowhallPresenter);
  return () => {};
}
