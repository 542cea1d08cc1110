import type { AnimationProject, Composition, CompositionFrame } from '#animation/document';
import type { KeyedLayer } from './keyed/KeyedLayer';

/**
 * A project in which everything stands under its id instead of its place in a list. Places shift when two people edit at once,
 * ids don't, so a change can say what it means by a path.
 */
export interface CollaborationDocument {
  readonly project: Omit<AnimationProject, keyof CompositionFrame | 'compositions' | 'updatedAt'>;
  /** The nested compositions, as the project lists them. */
  readonly compositionOrder: readonly string[];
  /** By id; the project's own composition is `rootComposition`. */
  readonly compositions: Readonly<Record<string, KeyedComposition>>;
}

/** No composition can have this id. */
export const rootComposition = '$root';

/** Only nested compositions have a name, and what else the project's own one lacks. */
export interface KeyedComposition
  extends Omit<CompositionFrame, 'layers'>,
    Partial<Omit<Composition, keyof CompositionFrame | 'id'>> {
  readonly id: string;
  readonly layerOrder: readonly string[];
  readonly layers: Readonly<Record<string, KeyedLayer>>;
}
