import { projectLimits } from '#animation/document';

/** What a file from outside may hold. */
export const lottieImportLimits = {
  inputBytes: 8_388_608,
  expandedBytes: 16_777_216,
  /** How deep values may lie in each other, the document itself lying at 0. */
  depth: 64,
  nodes: 300_000,
  layers: projectLimits.layers,
  keys: projectLimits.keys,
  points: projectLimits.points,
} as const;
