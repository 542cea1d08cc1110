export { followPointers } from './navigation/followPointers';
export { followWheel } from './navigation/followWheel';
