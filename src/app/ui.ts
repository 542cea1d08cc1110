import './look/tokens.css';
import './look/base.css';

export { App } from './App';
export { usePreferences } from './preferences/usePreferences';
