import './texts';

export { FigmaBridgeCard } from './figma/card/FigmaBridgeCard';
export { UiKitsScreen } from './kits/screen/UiKitsScreen';
export type { DesignLibraryCallbacks } from './library/createDesignLibrary';
export { DesignLibraryScreen } from './library/DesignLibraryScreen';
