import { fileLayerRanges } from './fileLayerRanges';

/** The least and the greatest value of a property's keys in a project that is handed over as a value: more than a file may hold. */
export const schemaPropertyRanges: typeof fileLayerRanges = {
  ...fileLayerRanges,
  width: [0, 32_768],
  height: [0, 32_768],
  rotation: [-360_000, 360_000],
  strokeWidth: [0, 4096],
};
