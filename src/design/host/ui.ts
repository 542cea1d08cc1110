import './texts';

export { UiKitsScreen } from './kits/screen/UiKitsScreen';
