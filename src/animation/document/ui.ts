export { ProjectPreview } from './drawing/ProjectPreview';
export { ProjectTile } from './drawing/ProjectTile';
