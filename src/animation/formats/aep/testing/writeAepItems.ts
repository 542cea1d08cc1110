/*
 * Plans the items of a project's folders as chunk trees: compositions, solids, footage and
 * folders. Each writer fills a descriptor at fixed offsets and wraps it in a common item chunk
 * that carries the id and the kind. The results are still plans; writeAepFile turns them into
 * bytes and picks the byte order.
 */
import { type AepList, type AepNode, list, record, text, textFields } from './AepNode';

/** Units of time in a second, for compositions, layers and keys. */
export const timebase = 2400;

interface CompositionPlan {
  id: number;
  name?: string;
  width?: number;
  height?: number;
  fps?: number;
  /** Seconds. */
  duration?: number;
  /** 0 to 255. */
  background?: [red: number, green: number, blue: number];
  /** The topmost first. */
  layers?: readonly AepNode[];
}

export function writeAepComposition(plan: CompositionPlan): AepList {
  const { width = 512, height = 512, fps = 30, duration = 2, background = [0, 0, 0], layers = [] } = plan;
  // Times are counts of the timebase, so 2 seconds become 4800. The frame rate is split into a
  // whole part and a fraction of 65536: 29.97 gives 29 and, once cut to an integer, 63569.
  const descriptor = record('cdta', 204, [
    [8, 'u32', timebase],
    [44, 'u32', duration * timebase],
    [48, 'u32', timebase],
    ...background.map((part, place) => [52 + place, 'u8', part] as const),
    [140, 'u16', width],
    [142, 'u16', height],
    [144, 'u32', 1],
    [148, 'u32', 1],
    [156, 'u16', Math.floor(fps)],
    [158, 'u16', (fps % 1) * 65536],
  ]);
  return writeItem(4, plan, descriptor, ...layers);
}

interface SolidPlan {
  id: number;
  name?: string;
  width: number;
  height: number;
  /** 0 to 1. */
  color: [red: number, green: number, blue: number];
}

/**
 * The name goes into the options record from byte 26 rather than into a text chunk of the item.
 * The record's 282 bytes leave it 256 bytes in UTF-8.
 */
export function writeAepSolid(plan: SolidPlan): AepList {
  const { name = '', width, height, color } = plan;
  const options = record('opti', 282, [
    ...textFields(0, 'Soli'),
    [4, 'u16', 9],
    ...color.map((part, place) => [14 + 4 * place, 'f32', part] as const),
    ...textFields(26, name),
  ]);
  return writeItem(7, { id: plan.id }, list('Pin ', writeSize(width, height), options));
}

/** A picture or a video in a file of its own. */
export function writeAepFootage(id: number, path: string, width: number, height: number): AepList {
  // The path is stored as JSON text under the key fullpath.
  const place = list('Als2', text('alas', JSON.stringify({ fullpath: path })));
  return writeItem(7, { id }, list('Pin ', writeSize(width, height), record('opti', 26, []), place));
}

export function writeAepFolder(id: number, name: string, items: readonly AepNode[]): AepList {
  return writeItem(1, { id, name }, list('Sfdr', ...items));
}

function writeSize(width: number, height: number): AepNode {
  return record('sspc', 38, [
    [30, 'u32', width],
    [34, 'u32', height],
  ]);
}

/**
 * The type is 1 for a folder, 4 for a composition and 7 for a solid or footage. Without a name the
 * text chunk is left out, while an empty name still writes an empty one.
 */
function writeItem(type: number, { id, name }: { id: number; name?: string }, ...content: AepNode[]): AepList {
  const descriptor = record('idta', 20, [
    [0, 'u16', type],
    [16, 'u32', id],
  ]);
  return list('Item', descriptor, ...(name === undefined ? [] : [text('Utf8', name)]), ...content);
}
