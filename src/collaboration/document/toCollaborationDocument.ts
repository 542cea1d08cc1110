import { type AnimationProject, type CompositionFrame, frameSettings, inFieldOrder } from '#animation/document';
import { type CollaborationDocument, type KeyedComposition, rootComposition } from './CollaborationDocument';
import { normaliseCollaborationLayer } from './keyed/normaliseCollaborationLayer';

/** The project must be valid: ids that repeat would lose what they name. */
export function toCollaborationDocument(project: AnimationProject): CollaborationDocument {
  const { id, schemaVersion, title, createdAt, compositions = [] } = project;
  const nested = compositions.map((each) => [each.id, keyedComposition(each, { id: each.id, name: each.name })]);
  return {
    project: { id, schemaVersion, title, createdAt },
    compositionOrder: compositions.map((composition) => composition.id),
    compositions: {
      [rootComposition]: keyedComposition(project, { id: rootComposition }),
      ...Object.fromEntries(nested),
    },
  };
}

function keyedComposition(frame: CompositionFrame, names: Pick<KeyedComposition, 'id' | 'name'>): KeyedComposition {
  return {
    ...names,
    ...inFieldOrder<Omit<CompositionFrame, 'layers'>>(frame, frameSettings),
    layerOrder: frame.layers.map(({ id }) => id),
    layers: Object.fromEntries(frame.layers.map((layer) => [layer.id, normaliseCollaborationLayer(layer, frame.fps)])),
  };
}
