export { createTimeline, type Timeline } from '../panel/createTimeline';
