export { designToAnimationProject } from '../animate/designToAnimationProject';
export { sampleKit } from './sampleKit';
