/*
 * Turns files and SVG text into layers, laid out in a row whose middle is a given point of the
 * canvas. Reading, measuring and font loading wait for each other first; then place does all
 * changes to the graph in one recorded step without a pause. Each item carries the size it shall
 * have in the design, which reading limits for pictures and the frame around may shrink further.
 * The images of the graph are keyed by the hash of their bytes, which the fills refer to.
 */
import { Matrix2D } from '#basics';
import {
  createSVGNodesFromImport,
  hashImageBytes,
  isSVGMarkup,
  type PictureRoom,
  type PreparedSvgImport,
  pictureRoom,
  prepareSVGImport,
  svgImportFonts,
} from '#design/formats';
import {
  containerWorldMatrix,
  GROUP_NODE_TYPES,
  getSizingMode,
  type LayoutAxis,
  type Point,
  type SceneGraph,
  type Size,
  scaleNodeFields,
  TRANSPARENT,
} from '#design/scene';
import { fontManager } from '#design/text';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable } from '../guards/ensureInstancePartsEditable';
import { loadLayerFonts } from '../text/loadLayerFonts';
import { onPixels } from './placePasted';
import { readPictureFile } from './readPictureFile';

export interface PlacingOptions {
  /** What the design has for each picture, where others come along. */
  readonly room?: PictureRoom;
  /** Hears why a file can't be read. The others come all the same, unless it throws. */
  refuse?(failure: unknown): void;
}

/**
 * Width and height are the size to be shown. A drawing's own size stays in svg, so that the scale
 * can be had from the two.
 */
type Item = Size & { readonly name?: string } & ({ readonly svg: PreparedSvgImport } | { readonly bytes: Uint8Array });

/** Brings pictures and drawings onto the canvas, side by side around a point. */
export function createPlacing(context: EditorContext, getInsertionParent: () => string) {
  const { recordStep, setSelectedIds } = context;

  function storeImage(bytes: Uint8Array): string {
    const hash = hashImageBytes(bytes);
    // The same bytes give the same hash, so a picture placed twice is stored once.
    if (!context.graph.images.has(hash)) context.graph.images.set(hash, bytes);
    return hash;
  }

  function place(label: string, given: readonly Item[], point: Point): boolean {
    const { graph } = context;
    // Asked only now, after files and fonts have loaded, so the layers go into the parent that is
    // current at this moment.
    const parentId = getInsertionParent();
    // The point is on the canvas, but layers are placed in the space of their parent. A matrix
    // without an inverse, such as one that scales to zero, counts as identity.
    const toParent = Matrix2D.invert(containerWorldMatrix(graph.getNode(parentId), graph)) ?? Matrix2D.identity();
    const middle = Matrix2D.mapPoint(toParent, point);
    const items = given.map(fittingInto(graph, parentId));
    // Items 100 and 60 wide make 100 + 60 + 20 = 180, so the row begins 90 to the left of the
    // middle.
    const total = items.reduce((sum, { width }) => sum + width, gap * (items.length - 1));
    let x = onPixels(context, middle.x - total / 2);
    // All items share this top edge; the tallest is the one that is centred on the point.
    const y = onPixels(context, middle.y - Math.max(0, ...items.map(({ height }) => height)) / 2);
    return recordStep(label, () => {
      if (!ensureInstancePartsEditable(context, [parentId])) return false;
      const ids: string[] = [];
      for (const item of items) {
        const node = 'svg' in item ? placeDrawing(item, parentId, x, y) : placePicture(item, parentId, x, y);
        if (node) ids.push(node.id);
        x += item.width + gap;
      }
      if (!ids.length) return false;
      // Gathered from all drawings, so that one event tells of them together.
      const omitted = new Set(items.flatMap((item) => ('svg' in item ? [...item.svg.omitted] : [])));
      if (omitted.size) context.events.emit('svg:simplified', omitted);
      setSelectedIds(new Set(ids));
      // The drawing's own are there. Some of its scripts may need others.
      void loadLayerFonts(context, ids);
      return true;
    });
  }

  function placeDrawing({ svg, name, width }: Extract<Item, { svg: object }>, parentId: string, x: number, y: number) {
    const { graph } = context;
    const drawing = createSVGNodesFromImport(graph, parentId, svg, { x, y, ...(name && { name }) });
    // A drawing 400 wide that was fitted to 200 gives 0.5, and each layer in it is scaled by that.
    // At its own size the scale is 1 and nothing is updated.
    const scale = width / svg.width;
    if (drawing && scale < 1)
      for (const node of [drawing, ...graph.flattenTree(drawing.id).map((each) => each.node)])
        graph.updateNode(node.id, scaleNodeFields(node, scale, node !== drawing));
    return drawing;
  }

  function placePicture(item: Extract<Item, { bytes: object }>, parentId: string, x: number, y: number) {
    const { bytes, width, height, name = '' } = item;
    const imageHash = storeImage(bytes);
    const fill = {
      type: 'IMAGE',
      imageHash,
      imageScaleMode: 'FILL',
      color: TRANSPARENT,
      opacity: 1,
      visible: true,
    } as const;
    // A long thin picture can shrink to a fraction of a unit on one side. At least 1 is kept, so
    // that it doesn't vanish.
    const [shownWidth, shownHeight] = [width, height].map((side) => Math.max(1, onPixels(context, side)));
    const box = { x, y, width: shownWidth, height: shownHeight };
    // Only the last ending goes: "photo.final.png" becomes "photo.final".
    return context.graph.createNode('RECTANGLE', parentId, {
      name: name.replace(/\.[^.]+$/, ''),
      ...box,
      fills: [fill],
    });
  }

  async function placeFiles(
    files: readonly File[],
    x: number,
    y: number,
    { room: given, refuse = () => {} }: PlacingOptions = {},
  ): Promise<void> {
    const room = given ?? (await pictureRoom(context.graph, files));
    const read = (file: File) =>
      readItem(file, room).catch((failure) => {
        // If this throws, Promise.all rejects and none of the files is placed. Otherwise the null
        // is filtered out below.
        refuse(failure);
        return null;
      });
    // The results keep the order of the files, whichever is read first, and so does the row.
    const items = (await Promise.all(files.map(read))).filter((item) => item !== null);
    await loadFonts(items.flatMap((item) => ('svg' in item ? item.svg : [])));
    if (items.length) place('Place files', items, { x, y });
  }

  return {
    storeImage,
    placeFiles,
    // SVG isn't among the picture types, so drawings are left out here, while placeFiles takes
    // them.
    placeImageFiles: (files: readonly File[], x: number, y: number) =>
      placeFiles(
        files.filter(({ type }) => pictureTypes.has(type)),
        x,
        y,
      ),

    /** Answers whether the text was a drawing. */
    async pasteSVG(text: string, x: number, y: number): Promise<boolean> {
      const svg = isSVGMarkup(text) ? prepareSVGImport(text) : null;
      if (!svg) return false;
      await loadFonts([svg]);
      return place('Paste SVG', [{ svg, width: svg.width, height: svg.height }], { x, y });
    },
  };
}

const gap = 20;
const largestSide = 4096;
const pictureTypes: ReadonlySet<string> = new Set(['image/png', 'image/jpeg', 'image/webp', 'image/gif', 'image/avif']);

/**
 * What is larger than its frame comes whole into it, between the paddings. Pages and sections have no end, nor has a row or column that grows with its
 * content.
 */
function fittingInto(graph: SceneGraph, parentId: string): (item: Item) => Item {
  // Groups are passed over: the size that counts is that of the nearest container which isn't one.
  const frame = graph.closest(parentId, ({ type }) => !GROUP_NODE_TYPES.has(type));
  if (!frame || frame.type === 'CANVAS' || frame.type === 'SECTION') return (item) => item;
  const { layoutMode, paddingLeft, paddingRight, paddingTop, paddingBottom } = frame;
  // Paddings only take room away in auto layout.
  const [across, down] = layoutMode === 'NONE' ? [0, 0] : [paddingLeft + paddingRight, paddingTop + paddingBottom];
  // Along an axis that hugs its content the frame sets no limit, so that axis counts as 1.
  const grows = (axis: LayoutAxis) => layoutMode === axis && getSizingMode(graph, frame, axis) === 'HUG';
  return (item) => {
    const { width, height } = item;
    const scaleBetween = (across: number, down: number) =>
      Math.min(
        grows('HORIZONTAL') ? 1 : (frame.width - across) / width,
        grows('VERTICAL') ? 1 : (frame.height - down) / height,
      );
    const scale = scaleBetween(across, down);
    // Whether to shrink is decided without paddings, how far with them. In a 200 × 100 auto layout
    // frame with paddings of 10, a picture of 190 × 50 stays as it is, while one of 400 × 100 gets
    // min(180 / 400, 80 / 100) = 0.45 and becomes 180 × 45. Where paddings leave no room, the
    // scale isn't above 0 and the item keeps its size.
    return scaleBetween(0, 0) < 1 && scale > 0 ? { ...item, width: width * scale, height: height * scale } : item;
  };
}

/** null for what is neither. */
async function readItem(file: File, room: PictureRoom): Promise<Item | null> {
  // A file without a type is judged by its ending.
  if (file.type === 'image/svg+xml' || (!file.type && /\.svg$/i.test(file.name))) {
    const svg = prepareSVGImport(await file.text());
    const name = file.name.replace(/\.svg$/i, '');
    return svg && { svg, width: svg.width, height: svg.height, ...(name && { name }) };
  }
  if (!pictureTypes.has(file.type)) return null;
  const { bytes, width, height } = await readPictureFile(file, room);
  // Pictures only shrink: 8192 × 2048 gets 0.5 and becomes 4096 × 1024.
  const scale = Math.min(1, largestSide / width, largestSide / height);
  return { bytes, name: file.name, width: Math.round(width * scale), height: Math.round(height * scale) };
}

/** A font that can't be had doesn't stop the rest. */
async function loadFonts(drawings: readonly PreparedSvgImport[]): Promise<void> {
  const fonts = drawings.flatMap(svgImportFonts);
  await Promise.allSettled(
    fonts.map(({ family, style, characters }) => fontManager.loadFont(family, style, characters)),
  );
}
