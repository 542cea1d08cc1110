export { writeAepFile } from '../aep/testing/writeAepFile';
export { writeAepComposition, writeAepSolid } from '../aep/testing/writeAepItems';
export { writeAepLayer } from '../aep/testing/writeAepLayer';
export { starInTheEvening } from './starInTheEvening';
