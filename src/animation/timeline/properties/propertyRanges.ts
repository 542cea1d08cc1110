import { fileLayerRanges } from '#animation/document';

/** The least and the greatest value that editors offer for a property, in the project's own unit: what its file can hold. */
export const propertyRanges = fileLayerRanges;
