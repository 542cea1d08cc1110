export { blueToWhite, sharedStar, withLayer } from './sharedStar';
