import type { AnimatableProperty } from '#animation/document';
import { useAtTime } from '../panel/useTimeline';
import { propertyScale } from './propertyUnits';

/** By how much the shown value at the playhead is greater than the stored one. */
export function usePropertyScale(layerId: string, property: AnimatableProperty): number {
  return useAtTime((time, { input: { project } }) => {
    const layer = project.layers.find(({ id }) => id === layerId);
    return propertyScale(layer, property, time, project);
  });
}
