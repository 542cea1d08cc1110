import type { AnimatableProperty, Layer } from '#animation/document';
import type { EditPhase, FillEditEvent, PropertyValues } from '#animation/timeline';

/** Values at the current time. Animated properties, and all while auto-key is on, get a key; others change as a whole. */
export interface ValueOperations {
  previewFillChange(layerId: string, step: FillEditEvent): void;
  revertFillPreview(): void;
  /** The value pad's steps. "start" returns the values it starts from, or nothing when the layer can't be edited. */
  adjustLayerValues(layerId: string, values: PropertyValues, phase: EditPhase): PropertyValues | undefined;
  revertValuePad(): void;
  setSelectedLayerValues(values: PropertyValues): void;
  /** The layer with these values at `time`, by default now. Commits nothing. */
  keyLayerValues(layer: Layer, values: PropertyValues, time?: number): Layer;
  setPropertyValueAtPlayhead(layerId: string, property: AnimatableProperty, value: number): void;
}
