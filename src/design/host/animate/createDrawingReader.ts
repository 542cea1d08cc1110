import type { AnimationProject, Layer } from '#animation/document';
import type { importSvg } from '#animation/formats';

export interface DrawingReader {
  /** The layers that show an element, in its own coordinates: editable ones, or a picture where these can't show it or are not wanted. */
  read(element: Element, asPicture: boolean): readonly Layer[];
}

/** Reads single elements of a drawing with all that they refer to. */
export function createDrawingReader(
  root: Element,
  project: AnimationProject,
  readSvg: typeof importSvg,
): DrawingReader {
  const definitions = new Map(Array.from(root.querySelectorAll('defs > *'), (each) => [each.id, write(each)]));
  const documentWith = (element: Element, { x, y, width, height }: Frame) => {
    const drawn = write(element);
    const needed = new Set(referencesIn(drawn));
    // Grows on the way: definitions refer to others.
    for (const id of needed) for (const next of referencesIn(definitions.get(id) ?? '')) needed.add(next);
    const defs = [...needed].map((id) => definitions.get(id) ?? '').join('');
    const size = `width="${width}" height="${height}" viewBox="${x} ${y} ${width} ${height}"`;
    return `<svg xmlns="http://www.w3.org/2000/svg" ${size}><defs>${defs}</defs>${drawn}</svg>`;
  };
  const layersWithin = (element: Element, frame: Frame, keepWhole: boolean) => {
    const { layers } = readSvg(documentWith(element, frame), project, { preserveViewport: true, keepWhole });
    return layers.map((layer) => ({ ...layer, x: layer.x + frame.x, y: layer.y + frame.y }));
  };
  const pictureOf = (element: Element) => {
    const frame = measure(documentWith(element, everywhere));
    return frame ? layersWithin(element, frame, true) : [];
  };
  return {
    read(element, asPicture) {
      if (asPicture || neverEditable.test(write(element))) return pictureOf(element);
      const layers = layersWithin(element, everywhere, false);
      return layers.some(({ svg }) => svg) ? pictureOf(element) : layers;
    },
  };
}

interface Frame {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** Around all that a layer draws in its own coordinates. */
const everywhere: Frame = { x: -5000, y: -5000, width: 15000, height: 15000 };

/** Pictures, filters, masks, texts without outlines and paints that mix with those below them. */
const neverEditable = /url\(#(?:img|fx|mask)|<(?:text|image)|mix-blend-mode/;

const write = (element: Node) => new XMLSerializer().serializeToString(element);
const referencesIn = (text: string) => [...text.matchAll(/(?:url\(|href=")#([^)"]+)/g)].map(([, id]) => id);

/** Where a drawing shows something, with room for its shadows and strokes; whole pixels. */
function measure(text: string): Frame | undefined {
  const shown = document.importNode(new DOMParser().parseFromString(text, 'image/svg+xml').documentElement, true);
  if (!(shown instanceof SVGSVGElement)) return undefined;
  shown.style.cssText = 'position: fixed; visibility: hidden';
  document.body.append(shown);
  const { x, y, width, height } = shown.getBBox();
  shown.remove();
  if (!width && !height) return undefined;
  const largest = (name: string) =>
    Math.max(0, ...[...text.matchAll(new RegExp(` ${name}="(-?[\\d.]+)"`, 'g'))].map(([, size]) => Math.abs(+size)));
  const shadow = 3 * largest('stdDeviation') + largest('radius') + Math.max(largest('dx'), largest('dy'));
  const room = shadow + largest('stroke-width') + 1;
  const [left, top] = [Math.floor(x - room), Math.floor(y - room)];
  return { x: left, y: top, width: Math.ceil(x + width + room) - left, height: Math.ceil(y + height + room) - top };
}
