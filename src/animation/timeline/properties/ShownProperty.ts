import { type AnimatableProperty, keyframeValueAt, type Layer, restValue, type Track } from '#animation/document';

/** What the timeline shows of one property of a layer. It stays the same while keys of others move. */
export interface ShownProperty {
  layerId: string;
  layerName: string;
  isLocked: boolean;
  property: AnimatableProperty;
  track: Track | undefined;
  /** The value that counts while there are no keys. */
  restValue: number;
}

export function shownPropertyOf(layer: Layer, property: AnimatableProperty): ShownProperty {
  return {
    layerId: layer.id,
    layerName: layer.name,
    isLocked: layer.locked,
    property,
    track: layer.tracks[property],
    restValue: restValue(layer, property),
  };
}

export function shownValueAt({ track, restValue }: ShownProperty, time: number): number {
  return keyframeValueAt(track, time, restValue);
}
