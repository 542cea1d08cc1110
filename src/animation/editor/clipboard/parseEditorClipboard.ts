import {
  type AnimatableProperty,
  animatableProperties,
  createLayer,
  createProject,
  type Keyframe,
  parseProjectFile,
} from '#animation/document';
import { clipboardFormat, type EditorClipboardPayload } from './EditorClipboardPayload';
import { readJsonRecord } from './readJsonRecord';

/**
 * Layers or a key from a copied text or a saved project, with new identifiers throughout.
 * Nothing for a text of another kind; a damaged one is refused with the reason.
 */
export function parseEditorClipboard(text: string): EditorClipboardPayload | undefined {
  const data = readJsonRecord(text);
  if (data?.schemaVersion === 1) return { kind: 'layers', project: parseProjectFile(text) };
  if (data?.format !== clipboardFormat) return;
  if (data.version !== 1) throw new Error('Некорректные данные слоя.');
  const { kind, project = null, property, key } = data;
  if (kind === 'layers') return { kind, project: parseProjectFile(JSON.stringify(project)) };
  if (kind !== 'key' || !isAnimatable(property)) throw new Error(invalidKey);
  return { kind, property, key: readKey(property, key) };
}

const invalidKey = 'Некорректный ключевой кадр.';

function isAnimatable(property: unknown): property is AnimatableProperty {
  return animatableProperties.includes(property as AnimatableProperty);
}

/** A key passes when a project with it could be read. */
function readKey(property: AnimatableProperty, key: unknown): Keyframe {
  const project = { ...createProject(), duration: 60 };
  const layer = { ...createLayer('rectangle', project), tracks: { [property]: [key] } };
  const [read] = parseProjectFile(JSON.stringify({ ...project, layers: [layer] })).layers[0].tracks[property] ?? [];
  if (!read) throw new Error(invalidKey);
  return read;
}
