import {
  type AnimationProject,
  escapeMarkup,
  evaluateScene,
  isLayerActiveAt,
  layerBoundsAt,
  layerToSvg,
} from '#animation/document';
import { boxAround } from '#basics';
import { withTexts } from '#platform';

/** What somebody copied in an animation, as an SVG file of its layers as they stood at the playhead; nothing for any other text. */
export async function drawingOfAnimation(text: string): Promise<File | undefined> {
  // The animation editor has a long way to load.
  if (!text.trimStart().startsWith('{')) return undefined;
  const { parseEditorClipboard } = await withTexts(import('#animation/editor'));
  const copied = parseEditorClipboard(text);
  if (!copied) return undefined;
  if (copied.kind === 'effects')
    throw new Error('Скопированы эффекты анимации. Скопируйте в анимации слой, на котором они лежат.');
  if (copied.kind !== 'layers')
    throw new Error('Скопированы ключи анимации, которых в дизайне нет. Скопируйте в анимации слои.');
  return drawLayers(copied.project, copied.time ?? 0);
}

function drawLayers(copied: AnimationProject, playhead: number): File {
  // Copied are also layers that are hidden or don't show at that time.
  const project = { ...copied, layers: copied.layers.map((layer) => ({ ...layer, visible: true })) };
  const { layers } = project;
  const isShown = layers.some((layer) => isLayerActiveAt(layer, playhead));
  const time = isShown ? playhead : Math.min(...layers.map(({ inPoint }) => inPoint));
  const box = boxAround(layers.flatMap((layer) => layerBoundsAt(layer, time, project) ?? []));
  const [width, height] = [box.maxX - box.minX, box.maxY - box.minY];
  const drawn = evaluateScene(project)
    .at(time)
    // Designs name their layers and masks after ids.
    .map((node, k) => layerToSvg(node, `layer-${k}`).replace('<g ', () => `<g id="${escapeMarkup(node.pose.name)}" `));
  const size = `width="${width}" height="${height}" viewBox="${box.minX} ${box.minY} ${width} ${height}"`;
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" ${size}>${drawn.join('')}</svg>`;
  const [only] = layers.length === 1 ? layers : [];
  return new File([svg], `${only?.name ?? project.title}.svg`, { type: 'image/svg+xml' });
}
