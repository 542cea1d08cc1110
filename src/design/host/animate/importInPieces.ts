import { type AnimationProject, projectLimits } from '#animation/document';
import type { importSvg, SvgImportResult } from '#animation/formats';

type Imported = Pick<SvgImportResult, 'layers' | 'compositions'>;

/** One element of a drawing within the groups that place it. */
interface Piece {
  readonly groups: readonly Element[];
  readonly element: Element;
}

/**
 * Takes a drawing apart that can't become editable layers as a whole: what can, does, and what is left becomes a picture for each layer of the design.
 * Nothing when that would look different or be too many.
 */
export function importInPieces(svg: string, project: AnimationProject, read: typeof importSvg): Imported | undefined {
  const root = parse(svg);
  const definitions = readDefinitions(root);
  if (root.querySelector('[style*="mix-blend-mode"]')) return undefined;
  const results = new Map<Element, Imported>();
  const importPiece = (piece: Piece): Imported => {
    const known = results.get(piece.element);
    const result = known ?? read(drawPiece(root, definitions, piece), project, { preserveViewport: true });
    results.set(piece.element, result);
    return result;
  };
  const isPicture = (piece: Piece) => importPiece(piece).layers.some(({ svg }) => svg);

  let pieces: readonly Piece[] = partsOf({ groups: [], element: root });
  for (;;) {
    if (pieces.length > largestCount) return undefined;
    const finer = pieces.flatMap((piece) => (canBeSplit(piece) && isPicture(piece) ? partsOf(piece) : [piece]));
    if (finer.length > largestCount || finer.every((piece, k) => piece.element === pieces[k]?.element)) break;
    pieces = finer;
  }
  if (pieces.length < 2) return undefined;
  const ids = new Set([...root.querySelectorAll('[id]')].map(({ id }) => id));
  /** After the layer of the design from which it comes, when it has no such name yet. */
  const named = <Item extends { readonly name: string }>(item: Item, { groups, element }: Piece): Item => {
    const name = [...groups, element].findLast(({ id }) => id)?.id;
    return name && !ids.has(item.name) ? { ...item, name } : item;
  };
  const layers = pieces.flatMap((piece) => {
    if (!isPicture(piece)) return importPiece(piece).layers.map((layer) => named(layer, piece));
    const box = measure(drawPiece(root, definitions, piece));
    if (!box) return [];
    const { layers: pictures } = read(drawPiece(root, definitions, piece, box), project, { preserveViewport: true });
    return pictures.map((layer) => named({ ...layer, x: layer.x + box.x, y: layer.y + box.y }, piece));
  });
  const compositions = pieces.flatMap((piece) => importPiece(piece).compositions.map((each) => named(each, piece)));
  const count = compositions.reduce((sum, composition) => sum + composition.layers.length, layers.length);
  return count <= projectLimits.layers ? { layers, compositions } : undefined;
}

const largestCount = 100;

function partsOf({ groups, element }: Piece): Piece[] {
  const around = element.tagName === 'svg' ? groups : [...groups, element];
  return [...element.children]
    .filter(({ tagName }) => tagName !== 'defs')
    .map((child) => ({ groups: around, element: child }));
}

/** What changes a group as a whole would look different on each of its parts. */
function canBeSplit({ element }: Piece): boolean {
  const { tagName, children } = element;
  const isGroup = tagName === 'g' && (children.length > 1 || children[0]?.tagName === 'g');
  return isGroup && !['opacity', 'filter', 'mask', 'style'].some((name) => element.hasAttribute(name));
}

const parse = (text: string) => new DOMParser().parseFromString(text, 'image/svg+xml').documentElement;
const write = (element: Node) => new XMLSerializer().serializeToString(element);
const referencesIn = (text: string) => [...text.matchAll(/(?:url\(|href=")#([^)"]+)/g)].map(([, id]) => id);

/** By their ids. */
function readDefinitions(root: Element): ReadonlyMap<string, string> {
  const all = [...root.children].filter(({ tagName }) => tagName === 'defs').flatMap(({ children }) => [...children]);
  return new Map(all.map((element) => [element.id, write(element)]));
}

/** A document with one piece and what it refers to, of the whole drawing's size or cut out of it. */
function drawPiece(
  root: Element,
  definitions: ReadonlyMap<string, string>,
  { groups, element }: Piece,
  box?: DOMRect,
): string {
  const content = groups.reduceRight((inner, group) => {
    const outer = group.cloneNode(false);
    outer.appendChild(inner);
    return outer;
  }, element.cloneNode(true));
  const drawn = write(content);
  const needed = new Set(referencesIn(drawn));
  // Grows on the way: definitions refer to others.
  for (const id of needed) for (const next of referencesIn(definitions.get(id) ?? '')) needed.add(next);
  const defs = [...needed].map((id) => definitions.get(id) ?? '').join('');
  const { x, y, width, height } = box ?? {
    x: 0,
    y: 0,
    width: root.getAttribute('width'),
    height: root.getAttribute('height'),
  };
  const size = `width="${width}" height="${height}" viewBox="${x} ${y} ${width} ${height}"`;
  return `<svg xmlns="http://www.w3.org/2000/svg" ${size}><defs>${defs}</defs>${drawn}</svg>`;
}

/** Where a drawing shows something, with room for its shadows and strokes; whole pixels. */
function measure(text: string): DOMRect | undefined {
  const shown = document.importNode(parse(text), true);
  if (!(shown instanceof SVGSVGElement)) return undefined;
  shown.style.cssText = 'position: fixed; visibility: hidden';
  document.body.append(shown);
  const { x, y, width, height } = shown.getBBox();
  shown.remove();
  if (!width && !height) return undefined;
  const largest = (name: string) =>
    Math.max(0, ...[...text.matchAll(new RegExp(` ${name}="(-?[\\d.]+)"`, 'g'))].map(([, size]) => Math.abs(+size)));
  const room = 3 * largest('stdDeviation') + Math.max(largest('dx'), largest('dy')) + largest('stroke-width') + 1;
  const [left, top] = [Math.floor(x - room), Math.floor(y - room)];
  return new DOMRect(left, top, Math.ceil(x + width + room) - left, Math.ceil(y + height + room) - top);
}
