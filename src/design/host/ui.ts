import './texts';

export { FigmaBridgeCard } from './figma/card/FigmaBridgeCard';
export { UiKitsScreen } from './kits/screen/UiKitsScreen';
export { DesignLibraryScreen } from './library/DesignLibraryScreen';
export type { DesignLibraryCallbacks } from './library/DesignLibraryState';
export { DesignPicture } from './library/DesignPicture';
export { readDesignsAhead } from './library/knownDesigns';
