import { provide } from '#app/App';
import { setSavedFont } from '#widgets/font-size/fontSize';
import { ThemeController } from './ThemeController';

/** Applies the user's text size, and the portal's theme once its settings arrive. */
export function startAppearance(): () => void {
  setSavedFont();
  const themeController = new ThemeController();
  provide({ themeController });
  return () => themeController.destroy();
}
