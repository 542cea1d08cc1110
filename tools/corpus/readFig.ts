import { checkFigFile, openFigReaderSession, serializeDesign } from '#design/formats';
import { designDifferences } from '#design/formats/testing';
import { CanvasRenderer, getPageBackgroundColor, renderThumbnail } from '#design/render';
import { colorToHex, type DesignNode, type SceneGraph } from '#design/scene';
import { loadDrawingLibrary } from '#platform/drawing';
import type { Size } from './pictures';
import type { ImportedScene, Thumbnail } from './readers';

/** What another program finds in a design. */
interface DesignList {
  version: number;
  pages: { name: string; layers: (ListedLayer | string)[] }[];
  texts: string[];
}

/** A layer directly on its page, unrotated ones with their place. A long list ends with a text that says how many are left out. */
type ListedLayer = Pick<DesignNode, 'name' | 'x' | 'y' | 'width' | 'height'>;

/** Reads all pages of a .fig file, and once more after saving it. A list from another program must say the same. */
export async function readFig(bytes: Uint8Array, list?: string): Promise<ImportedScene> {
  let unresolved = 0;
  const count = () => {
    unresolved++;
  };
  const graph = readPages(bytes, count);
  const differences = list ? differencesFrom(JSON.parse(list), graph) : [];
  const saved = await serializeDesign(graph);
  const changed = designDifferences(
    graph,
    readPages(saved, () => {}),
  );
  if (changed.length) throw new Error(`Saving changes ${changed.slice(0, 5).join(', ')}`);
  if (differences.length) throw new Error(`The list beside it differs in ${differences.slice(0, 5).join(', ')}`);
  const instances = [...graph.getAllNodes()].filter(({ type }) => type === 'INSTANCE').length;
  return {
    size: { width: 0, height: 0 },
    reference: 'none',
    frames: [],
    outcome: `version ${graph.figKiwiVersion}, ${graph.nodes.size} layers, ${instances} instances, ${graph.images.size} pictures, ${unresolved} notes`,
    draw: () => '',
    drawReference: () => '',
    drawThumbnail: (size) => drawFirstPage(graph, size),
  };
}

async function drawFirstPage(graph: SceneGraph, { width, height }: Size): Promise<Thumbnail> {
  const drawing = await loadDrawingLibrary();
  const surface = drawing.MakeSurface(1, 1);
  if (!surface) throw new Error('The drawing library gives no surface.');
  const renderer = new CanvasRenderer(drawing, surface);
  const [page] = graph.getPages();
  const png = renderThumbnail(renderer, graph, page.id, width, height);
  renderer.destroy();
  const content = btoa(Array.from(png ?? [], (byte) => String.fromCharCode(byte)).join(''));
  return { content, ground: colorToHex(getPageBackgroundColor(page)) };
}

function readPages(bytes: Uint8Array, count: () => void): SceneGraph {
  const { graph, pages, loadPage } = openFigReaderSession(bytes, {
    message: checkFigFile(bytes),
    derivedBounds: true,
    ...{ onUnsupportedResource: count, onUnresolvedBinding: count, onUnresolvedProperty: count },
    ...{ onUnresolvedAssignment: count, onMissingComponent: count, onMissingSlotContent: count },
  });
  for (const { id } of pages) loadPage(id);
  return graph;
}

function differencesFrom({ version, pages, texts }: DesignList, graph: SceneGraph): string[] {
  const layers = graph.getPages(true).map(({ id, name }) => ({ name, layers: graph.getChildren(id) }));
  const shown = new Set(Array.from(graph.getAllNodes(), ({ text }) => text));
  return [
    ...(version === graph.figKiwiVersion ? [] : ['the version']),
    ...pages.flatMap((page, k) => {
      if (page.name !== layers[k]?.name) return [`page “${page.name}”`];
      const wrong = page.layers.filter((layer, n) => typeof layer !== 'string' && !isSame(layer, layers[k].layers[n]));
      return wrong.map((layer) => `layer “${typeof layer === 'string' ? '' : layer.name}”`);
    }),
    ...texts.filter((text) => !shown.has(text)).map((text) => `text “${text}”`),
  ];
}

/** Where a turned layer lies is told in another way there. */
function isSame(listed: ListedLayer, layer: DesignNode | undefined): boolean {
  if (listed.name !== layer?.name) return false;
  const fields = layer.rotation || layer.flipX ? sizeFields : ([...sizeFields, 'x', 'y'] as const);
  return fields.every((field) => Math.abs(listed[field] - layer[field]) < 0.6);
}

const sizeFields = ['width', 'height'] as const;
