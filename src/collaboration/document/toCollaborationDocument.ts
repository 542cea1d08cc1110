/*
 * Turns a project, whose compositions and layers are lists, into records keyed by id, with the
 * order of each list kept beside them as ids. The main composition goes through the same function
 * as the nested ones and is filed under rootComposition.
 */
import {
  type AnimationProject,
  type Composition,
  type CompositionFrame,
  compositionSettings,
  frameSettings,
  inFieldOrder,
  projectSettings,
} from '#animation/document';
import { type CollaborationDocument, type KeyedComposition, rootComposition } from './CollaborationDocument';
import { normaliseCollaborationLayer } from './keyed/normaliseCollaborationLayer';

/** The project must be valid: ids that repeat would lose what they name. */
export function toCollaborationDocument(project: AnimationProject): CollaborationDocument {
  const { compositions = [], updatedAt: _, ...own } = project;
  const nested = compositions.map((each) => [each.id, keyedComposition(each, inFieldOrder(each, compositionSettings))]);
  return {
    project: inFieldOrder(own, projectSettings),
    compositionOrder: compositions.map((composition) => composition.id),
    compositions: {
      [rootComposition]: keyedComposition(project, { id: rootComposition }),
      ...Object.fromEntries(nested),
    },
  };
}

/**
 * An object lists integer-like keys first: layers added as "10" and "2" come back as "2" and "10".
 * layerOrder holds the order that the record alone can lose.
 */
function keyedComposition(frame: CompositionFrame, settings: Pick<Composition, 'id'>): KeyedComposition {
  return {
    ...settings,
    ...inFieldOrder<Omit<CompositionFrame, 'layers'>>(frame, frameSettings),
    layerOrder: frame.layers.map(({ id }) => id),
    layers: Object.fromEntries(frame.layers.map((layer) => [layer.id, normaliseCollaborationLayer(layer, frame.fps)])),
  };
}
