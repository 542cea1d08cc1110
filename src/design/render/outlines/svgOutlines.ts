import type { CanvasKit, Path } from 'canvaskit-wasm';
import {
  findPictureSize,
  pathDataToVectorNetwork,
  type StrokeArea,
  type SvgOutlines,
  sniffImageMime,
} from '#design/formats';
import { type DesignNode, hasOutlineOfFile, type SceneGraph } from '#design/scene';
import { lackedLetters } from '#design/text';
import { pathData } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { emojiPictures } from '../text/emojiPictures';
import { textAreas } from '../text/textAreas';
import { textLines } from '../text/textLines';
import { arrowPath } from './arrowPath';
import { booleanOperationPath, booleanStrokePath, outlineStrokePath } from './flattenPath';
import { nodeInk } from './nodeInk';
import { createPictures, isBeyondSvg, type PictureSettings } from './pictureOfNode';
import { storedStrokePath } from './storedStrokePath';

/**
 * With these an SVG document shows texts, strokes and boolean shapes as the canvas does. Some programs take pictures only up to a size, and of
 * the small ones that "WEBP" makes few know anything.
 */
export function svgOutlines(
  renderer: CanvasRenderer,
  graph: SceneGraph,
  pictures: PictureSettings = {},
): Required<SvgOutlines> {
  return {
    picture: createPictures(renderer, graph, pictures),
    image: (file) => (pictures.format === 'WEBP' ? file : inKnownFormat(renderer.drawing, file)),
    combined(node) {
      if (hasOutlineOfFile(node)) return undefined;
      const isFilled = node.fills.some(({ visible }) => visible);
      const path = (isFilled ? booleanOperationPath : booleanStrokePath)(renderer, node, graph);
      if (!path) return undefined;
      const isEvenOdd = path.getFillType() === renderer.drawing.FillType.EvenOdd;
      const windingRule = isEvenOdd ? 'EVENODD' : 'NONZERO';
      const network = pathDataToVectorNetwork(pathData(path), windingRule, { includeOpenRegions: isFilled });
      path.delete();
      return network;
    },
    ink: (node) => nodeInk({ renderer, graph }, node),
    text: (node) => textAreas({ renderer, graph }, node),
    emoji: (node) => emojiPictures({ renderer, graph }, node, pictures.format ?? 'PNG'),
    lines: (node) => (renderer.texts.isNodeFontLoaded(node) ? textLines(renderer.drawing, node) : undefined),
    stroke: (node) => areaOf(renderer, storedStrokePath(renderer, node) ?? outlineStrokePath(renderer, node, graph)),
    arrow: (node) => areaOf(renderer, arrowPath(renderer, node, graph)),
  };
}

function areaOf({ drawing }: CanvasRenderer, outline: Path | null): StrokeArea | undefined {
  if (!outline) return undefined;
  const isEvenOdd = outline.getFillType() === drawing.FillType.EvenOdd;
  const d = pathData(outline);
  outline.delete();
  return { d, windingRule: isEvenOdd ? 'EVENODD' : 'NONZERO' };
}

/**
 * For an SVG with which people go on in other programs: texts stay texts, but for the icons of a font and letters of scripts that many devices lack,
 * which would be boxes, and only what no SVG can show becomes a picture.
 */
export function editableSvgOutlines(renderer: CanvasRenderer, graph: SceneGraph): SvgOutlines {
  const { text, picture, ...outlines } = svgOutlines(renderer, graph);
  return {
    ...outlines,
    text: (node) => (privateCharacter.test(node.text) || hasRareLetters(node) ? text(node) : undefined),
    picture: (node) => (isBeyondSvg(node) ? picture(node) : undefined),
  };
}

/** Each font has its own meaning for these. */
const privateCharacter = /\p{Co}/u;

function hasRareLetters(node: DesignNode): boolean {
  return [...lackedLetters([node]).keys()].some((kind) => kind !== 'arabic' && kind !== 'emoji');
}

/** SVG promises PNG and JPEG alone. An image that can't be read stays as it is. */
function inKnownFormat(drawing: CanvasKit, file: Uint8Array): Uint8Array {
  const isKnown = ['image/png', 'image/jpeg'].includes(sniffImageMime(file));
  const image = isKnown || !findPictureSize(file) ? null : drawing.MakeImageFromEncoded(file);
  const png = image?.encodeToBytes(drawing.ImageFormat.PNG, 100);
  image?.delete();
  return png ?? file;
}
