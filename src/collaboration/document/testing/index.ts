export { sharedStar, withLayer } from './sharedStar';
