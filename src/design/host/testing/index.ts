export { sampleKit } from './sampleKit';
