export { ProjectPreview } from './drawing/ProjectPreview';
