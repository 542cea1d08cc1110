export { LayerOutline } from './drawing/LayerOutline';
export { PlayablePreview } from './drawing/PlayablePreview';
export { ProjectPreview } from './drawing/ProjectPreview';
export { ProjectTile } from './drawing/ProjectTile';
export { type ReadProject, useProjectContent } from './drawing/useProjectContent';
