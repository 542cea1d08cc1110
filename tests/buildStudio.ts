/** Journeys go through the studio as it is built; no other tests wait for that. */
export { buildStudio as setup } from '../tools/build.js';
