import '../../texts';

export { vectorKitToDesign } from './vectorKitToDesign';
