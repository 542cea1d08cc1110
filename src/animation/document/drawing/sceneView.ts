import { TimeIsUp, withinTime } from '#basics';
import type { Layer } from '../project/AnimationProject';
import { decodeComingPictures, isPictureReady } from './comingPictures';
import { countDrawing } from './drawInTurn';
import { effectScale } from './effectScale';
import type { Scene, SceneNode } from './evaluateScene';
import { layerDrawing } from './layerDrawing';
import { moveLayer, placeLayer } from './layerPlace';
import { placedMarkup } from './layerToSvg';
import { paintingTime } from './paintingTime';
import { documentStart } from './sceneToSvgDocument';
import { slowEffectLayers, withoutEffects } from './slowEffects';

/** A scene in an element of the page, shown frame by frame. */
export interface SceneView {
  /** Leaves the element empty when it fails. That is also how a frame ends that would hold the page for seconds, unless it `mayHoldPage`. */
  show(scene: Scene, time: number, options?: ShowOptions): void;
  /** The scene's own layers that show now, each with the group that holds its drawing; bottom first. */
  shownLayers(): { layer: Layer; group: SVGGElement }[];
  /** The layers that show without their effects, since drawing these would hold the page. */
  barredLayers(): ReadonlySet<Layer>;
}

export interface ShowOptions {
  mayHoldPage?: boolean;
  /** How many pixels of the screen the browser draws for one of the frame's, each way. */
  scale?: number;
}

/**
 * The element gets the document that `sceneToSvgDocument` writes, but for effects that are too slow. From frame to frame, and from one project to its successor,
 * only what differs is written: a layer that merely moves, turns or fades is not drawn again.
 */
export function createSceneView(box: Element, namespace: string): SceneView {
  let start = '';
  let layers: LayerView[] = [];
  let shown: Scene | undefined;
  let barred = new Set<Layer>();

  /** The layers to draw. One whose effects were too slow once stays without them, so that they don't come and go while the scene plays. */
  function withoutSlowEffects(scene: Scene, nodes: SceneNode[], edgesTime: number) {
    if (scene !== shown) barred = new Set();
    shown = scene;
    const lighter = barred.size ? withoutEffects(nodes, barred) : nodes;
    const { slow, time } = slowEffectLayers(lighter, scene.project, edgesTime);
    if (!slow.length) return { nodes: lighter, time };
    barred = new Set([...barred, ...slow]);
    return { nodes: withoutEffects(nodes, barred), time };
  }

  /** Returns the milliseconds that the browser may need to paint it. */
  function draw(scene: Scene, time: number, mayHoldPage: boolean, scale: number): number {
    const all = scene.at(time, effectScale(scale));
    const edgesTime = mayHoldPage ? 0 : paintingTime(all, scene.project);
    if (edgesTime > longestPainting) throw new TimeIsUp();
    const { nodes, time: paintingMs } = withoutSlowEffects(scene, all, edgesTime);
    const newStart = documentStart(scene.project, true);
    if (newStart !== start) {
      box.innerHTML = `${newStart}</svg>`;
      start = newStart;
      layers = [];
    }
    showLayers(box, layers, nodes, `${namespace}-`);
    decodeComingPictures(scene.project, time, nodes);
    return paintingMs;
  }

  return {
    show(scene, time, { mayHoldPage = false, scale = 1 } = {}) {
      const began = performance.now();
      let paintingMs = 0;
      try {
        const limit = mayHoldPage ? Number.POSITIVE_INFINITY : longestDrawing;
        paintingMs = withinTime(limit, () => draw(scene, time, mayHoldPage, scale));
      } catch (failure) {
        // A part of the frame would look like all of it.
        box.replaceChildren();
        start = '';
        layers = [];
        throw failure;
      } finally {
        countDrawing(performance.now() - began, paintingMs);
      }
    },
    barredLayers: () => barred,
    shownLayers: () => layers.map(({ group, node }) => ({ group, layer: node.original })),
  };
}

/** Milliseconds, like the next. A frame of the largest projects takes half of it. */
const longestDrawing = 1500;

/** And what the browser may take then. */
const longestPainting = 2100;

/** What the page holds of one layer. */
interface LayerView {
  prefix: string;
  group: SVGGElement;
  /** What was shown last. */
  node: SceneNode;
  /** What is to be shown, once its picture is decoded. */
  wanted: SceneNode;
  drawing: ReturnType<typeof layerDrawing>;
  /** The layers of the composition that it shows. */
  layers: LayerView[];
}

/** Shows the nodes in the first SVG below `parent`, one after the other. The ids of each begin with `stem` and its number. */
function showLayers(parent: Element, views: LayerView[], nodes: SceneNode[], stem: string): void {
  for (const { group } of views.splice(nodes.length)) {
    replaceDefs(group, '');
    group.remove();
  }
  for (let k = 0; k < views.length; k++) showLayer(views[k], nodes[k]);
  if (nodes.length > views.length) addLayers(parent, views, nodes, stem);
}

/** Shows a layer where another was. Its picture stands until the next is decoded, or the frames of a clip would flash. */
function showLayer(view: LayerView, node: SceneNode): void {
  const { group, node: before } = view;
  const [shown, image] = [before.pose.image, node.pose.image];
  view.wanted = node;
  const showLate = () => view.wanted === node && showLayer(view, node);
  if (shown && image && shown !== image && !isPictureReady(image, showLate)) return;
  if (before.original === node.original) moveLayer(group, before.pose, node.pose);
  else placeLayer(group, node.pose);
  if (!drawsAlike(before, node)) redraw(view, node);
  if (node.source) showLayers(group, view.layers, node.children ?? [], `${view.prefix}-c`);
  view.node = node;
}

/** Has the markup of all new layers read at once, which takes half the time of reading each by itself. */
function addLayers(parent: Element, views: LayerView[], nodes: SceneNode[], stem: string): void {
  const added = nodes.slice(views.length).map((node, k) => {
    const prefix = `${stem}${views.length + k}`;
    return { prefix, node, drawing: layerDrawing(node, prefix) };
  });
  const svg = parent.querySelector('svg');
  if (!svg) return;
  svg.insertAdjacentHTML('beforeend', added.map(({ node, drawing }) => placedMarkup(node.pose, drawing)).join(''));
  const groups = svg.querySelectorAll<SVGGElement>(':scope > g');
  for (const layer of added) {
    const view = { ...layer, wanted: layer.node, group: groups[views.length], layers: [] };
    views.push(view);
    if (layer.node.children) addLayers(view.group, view.layers, layer.node.children, `${layer.prefix}-c`);
  }
}

function redraw(view: LayerView, node: SceneNode): void {
  const { group, drawing: shown } = view;
  const drawing = layerDrawing(node, view.prefix);
  if (drawing.defs !== shown.defs) replaceDefs(group, drawing.defs);
  if (drawing.before !== shown.before || drawing.after !== shown.after) {
    group.innerHTML = drawing.before + drawing.after;
    view.layers = [];
  }
  view.drawing = drawing;
}

/** The definitions of a layer stand before its group. */
function replaceDefs(group: SVGGElement, defs: string): void {
  const before = group.previousElementSibling;
  if (before?.tagName === 'defs') before.remove();
  if (defs) group.insertAdjacentHTML('beforebegin', `<defs>${defs}</defs>`);
}

/** Whether nothing can differ but the layer's place and opacity and what happens inside its composition. */
function drawsAlike(before: SceneNode, after: SceneNode): boolean {
  const [a, b] = [before.pose, after.pose];
  return (
    before.original === after.original &&
    before.source === after.source &&
    !before.children === !after.children &&
    !a.effects === !b.effects &&
    before.pixel?.[0] === after.pixel?.[0] &&
    before.pixel?.[1] === after.pixel?.[1] &&
    a.width === b.width &&
    a.height === b.height &&
    a.strokeWidth === b.strokeWidth &&
    a.cornerRadius === b.cornerRadius &&
    !b.effects?.some((effect) => effect.enabled && Object.keys(effect.tracks).length)
  );
}
