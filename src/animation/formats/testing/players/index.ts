export { buildCppPlayer } from '../cppPlayer';
export { type FrameDifference, openPlayerPage } from '../openPlayerPage';
