/*
 * Reads a .fig design into one scene graph and refuses it, by throwing, when saving it, saving it
 * after a small edit, or a list from another program brings up a difference. Only a design that
 * passes goes on to be drawn: its first fitting frame becomes an animation and a PNG at once,
 * while the thumbnail and the outlines wait until the caller asks for them. Those later calls draw
 * from the same graph, so nothing in between may change it. Whoever calls createRenderer also
 * destroys what it returns.
 */
import { type AnimationProject, projectToSvg } from '#animation/document';
import { bytesToBase64 } from '#basics';
import { createEditor } from '#design/editor';
import { checkFigFile, openFigReaderSession, serializeDesign } from '#design/formats';
import { designDifferences, recordDifferences } from '#design/formats/testing';
import { designToAnimationProject } from '#design/host/testing';
import { CanvasRenderer, getPageBackgroundColor, renderNodesToImage, renderThumbnail } from '#design/render';
import { colorToHex, type DesignNode, type SceneGraph } from '#design/scene';
import { fontManager, loadLayoutEngine } from '#design/text';
import { loadDrawingLibrary } from '#platform/drawing';
import { outlineDifferences } from './outlineDifferences';
import { type Size, svgUrl } from './pictures';
import type { ImportedScene, Thumbnail } from './readers';

// Set while the module loads, so it is in place before any function here draws text.
fontManager.setBundledFontLocator((file) => `/design-assets/${file}`);

/** What another program finds in a design. */
interface DesignList {
  version: number;
  pages: { name: string; layers: (ListedLayer | string)[] }[];
  texts: string[];
}

/** What lies directly on a page, unrotated layers with their place. A long list ends with a text that says how many are left out. */
type ListedLayer = Pick<DesignNode, 'name' | 'x' | 'y' | 'width' | 'height'> & { type: string };

/** Reads all pages of a .fig file, and once more after saving it. A list from another program must say the same. */
export async function readFig(bytes: Uint8Array, list?: string): Promise<ImportedScene> {
  let unresolved = 0;
  const count = () => {
    unresolved++;
  };
  // Only this reading counts its notes. The later ones pass empty callbacks, or the same notes
  // would be counted again.
  const graph = readPages(bytes, count);
  // Compared here but thrown only after the check of saving, so when both fail the message names
  // what saving changes.
  const differences = list ? differencesFrom(JSON.parse(list), graph) : [];
  const lostFields: string[] = [];
  // Fields that the format can't hold don't refuse the design by themselves; they are only named
  // in the outcome.
  const saved = await serializeDesign(graph, { onLost: (field) => void lostFields.push(field) });
  const changed = designDifferences(
    graph,
    readPages(saved, () => {}),
  );
  // Three checks together: the graph against the saved file read again, the records of both files,
  // and the records after an edit.
  const lost = [...changed, ...recordDifferences(bytes, saved), ...(await differencesAfterEdit(bytes))];
  if (lost.length) throw new Error(`Saving changes ${lost.slice(0, 5).join(', ')}`);
  if (differences.length) throw new Error(`The list beside it differs in ${differences.slice(0, 5).join(', ')}`);
  const screen = await animateFirstScreen(graph);
  const instances = [...graph.getAllNodes()].filter(({ type }) => type === 'INSTANCE').length;
  // Without a fitting frame the list of frames is empty, so the caller's loop over them doesn't
  // run and the size of zero isn't used there.
  return {
    size: screen?.project ?? { width: 0, height: 0 },
    reference: 'animated',
    frames: screen ? [0] : [],
    outcome: `version ${graph.figKiwiVersion}, ${graph.nodes.size} layers, ${instances} instances, ${graph.images.size} pictures, ${unresolved} notes${lostFields.length ? `, files can’t hold ${lostFields.slice(0, 5).join(', ')}` : ''}`,
    // The frame number is ignored: the design is still, so whatever is asked for shows time 0.
    draw: () => (screen ? svgUrl(projectToSvg(screen.project, 0)) : ''),
    drawReference: () => screen?.design ?? '',
    drawThumbnail: (size) => drawFirstPage(graph, size),
    compareOutlines: () => compareFirstPage(graph),
  };
}

/** What a new layer changes of all others. */
async function differencesAfterEdit(bytes: Uint8Array): Promise<readonly string[]> {
  // Reads the bytes afresh, because the new rectangle must not get into the graph that is drawn
  // later.
  const graph = readPages(bytes, () => {});
  graph.createNode('RECTANGLE', graph.getPages()[0].id);
  return recordDifferences(bytes, await serializeDesign(graph));
}

async function drawFirstPage(graph: SceneGraph, { width, height }: Size): Promise<Thumbnail> {
  const renderer = await createRenderer();
  const [page] = graph.getPages();
  const png = renderThumbnail(renderer, graph, page.id, width, height);
  renderer.destroy();
  return { content: bytesToBase64(png ?? new Uint8Array()), ground: colorToHex(getPageBackgroundColor(page)) };
}

async function compareFirstPage(graph: SceneGraph) {
  const renderer = await createRenderer();
  // Awaited before the renderer goes, as it is used for one layer after another.
  const differences = await outlineDifferences(renderer, graph, graph.getPages()[0].id);
  renderer.destroy();
  return differences;
}

/** The first frame of the first page as an animation, and as the canvas draws it; nothing when there is none that an animation can hold. */
async function animateFirstScreen(
  graph: SceneGraph,
): Promise<{ project: AnimationProject; design: string } | undefined> {
  // The first page that has layers, which needn't be the first page that the thumbnail shows. When
  // nothing on it fits, later pages aren't tried.
  const page = graph.getPages().find(({ childIds }) => childIds.length);
  // Both limits are exclusive: 375 × 812 fits, 60 × 400 and 4000 × 300 don't.
  const fits = ({ visible, width, height }: DesignNode) =>
    visible && Math.min(width, height) > 60 && Math.max(width, height) < 4000;
  const frame = page && graph.getChildren(page.id).find(fits);
  if (!frame) return undefined;
  await loadLayoutEngine();
  const renderer = await createRenderer();
  const { state, loadFontsForNodes } = createEditor({ graph });
  // A copy with this frame as the whole selection; the editor's own state keeps its page and
  // selection.
  const chosen = { ...state, currentPageId: page.id, selectedIds: new Set([frame.id]) };
  const { project } = await designToAnimationProject({ graph, renderer, loadFontsForNodes, state: chosen }, '');
  const png = renderNodesToImage(renderer, graph, page.id, [frame.id], { format: 'PNG', scale: 1 });
  renderer.destroy();
  return { project, design: `data:image/png;base64,${bytesToBase64(png ?? new Uint8Array())}` };
}

async function createRenderer(): Promise<CanvasRenderer> {
  const drawing = await loadDrawingLibrary();
  const surface = drawing.MakeSurface(1, 1);
  if (!surface) throw new Error('The drawing library gives no surface.');
  return new CanvasRenderer(drawing, surface);
}

/**
 * Six kinds of trouble share one callback, so the number of notes is their sum.
 */
function readPages(bytes: Uint8Array, count: () => void): SceneGraph {
  const { graph, pages, loadPage } = openFigReaderSession(bytes, {
    message: checkFigFile(bytes),
    derivedBounds: true,
    onUnsupportedResource: count,
    onUnresolvedBinding: count,
    onUnresolvedProperty: count,
    onUnresolvedAssignment: count,
    onMissingComponent: count,
    onMissingSlotContent: count,
  });
  // Each page is loaded into the one graph before it is returned, so callers may look at layers of
  // any page.
  for (const { id } of pages) loadPage(id);
  return graph;
}

/**
 * Empty when the list agrees. Pages are matched by position: a list of A, C against a graph of A,
 * B, C reports C, because B stands in its place. Pages that only the graph has aren't reported.
 */
function differencesFrom({ version, pages, texts }: DesignList, graph: SceneGraph): string[] {
  const layers = graph.getPages(true).map(({ id, name }) => ({ name, layers: graph.getChildren(id) }));
  const shown = new Set(Array.from(graph.getAllNodes(), ({ text }) => text));
  return [
    ...(version === graph.figKiwiVersion ? [] : ['the version']),
    ...pages.flatMap((page, k) => {
      if (page.name !== layers[k]?.name) return [`page “${page.name}”`];
      // Left out before counting, so that the position in what remains matches the position among
      // the graph's children. The closing text keeps its position but is compared with nothing.
      const listed = page.layers.filter((layer) => typeof layer === 'string' || !layer.type.startsWith('VARIABLE'));
      const wrong = listed.filter((layer, n) => typeof layer !== 'string' && !isSame(layer, layers[k].layers[n]));
      return wrong.map((layer) => `layer “${typeof layer === 'string' ? '' : layer.name}”`);
    }),
    ...texts.filter((text) => !shown.has(text)).map((text) => `text “${text}”`),
  ];
}

/** Where a turned layer lies is told in another way there. */
function isSame(listed: ListedLayer, layer: DesignNode | undefined): boolean {
  // Also catches a layer that the graph lacks, so the fields below are read only from one that
  // exists.
  if (listed.name !== layer?.name) return false;
  const fields = layer.rotation || layer.flipX ? sizeFields : ([...sizeFields, 'x', 'y'] as const);
  // Leaves room for numbers rounded to whole ones, which are off by at most 0.5: 100 against 100.5
  // is the same, 100 against 101 isn't.
  return fields.every((field) => Math.abs(listed[field] - layer[field]) < 0.6);
}

const sizeFields = ['width', 'height'] as const;
