import type { AepEase, AepProperty } from './AepProjectData';

/** The property with its static value, its keys' values and their tangents in space passed through `convert`, and speeds through `convertSpeed`. */
export function mapAepValues(
  property: AepProperty,
  convert: (value: number[]) => number[],
  convertSpeed: (speed: number) => number = (same) => same,
): AepProperty {
  const mapEase = (eases: AepEase[]) => eases.map((ease) => ({ ...ease, speed: convertSpeed(ease.speed) }));
  return {
    ...property,
    value: convert(property.value),
    keys: property.keys.map((key) => ({
      ...key,
      value: convert(key.value),
      inEase: mapEase(key.inEase),
      outEase: mapEase(key.outEase),
      ...(key.spatialIn && { spatialIn: convert(key.spatialIn) }),
      ...(key.spatialOut && { spatialOut: convert(key.spatialOut) }),
    })),
  };
}
