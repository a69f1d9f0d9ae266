import '../view/styles/index.css';
import './splash.css';
import { start } from './start';
import { allowOwnScripts } from './trustedTypes';

allowOwnScripts();
start();
