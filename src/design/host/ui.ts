import './texts';

export { FigmaBridgeCard } from './figma/card/FigmaBridgeCard';
export { UiKitsScreen } from './kits/screen/UiKitsScreen';
