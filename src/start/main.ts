import '../view/styles/visitors.css';
import './splash.css';
import { sayOnSplash } from './splash';
import { start } from './start';
import { updateTranslatedText } from './translatedText';
import { allowOwnScripts } from './trustedTypes';

allowOwnScripts();
updateTranslatedText();
start().catch((error) => {
  console.error(error);
  sayOnSplash('The application could not be loaded. Please check your connection and reload the page.');
});
