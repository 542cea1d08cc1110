import type { AnimationProject, CompositionFrame } from '#animation/document';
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

function keyedComposition(
  { width, height, fps, duration, background, layers }: CompositionFrame,
  names: Pick<KeyedComposition, 'id' | 'name'>,
): KeyedComposition {
  return {
    ...names,
    width,
    height,
    fps,
    duration,
    background,
    layerOrder: layers.map(({ id }) => id),
    layers: Object.fromEntries(layers.map((layer) => [layer.id, normaliseCollaborationLayer(layer, fps)])),
  };
}
