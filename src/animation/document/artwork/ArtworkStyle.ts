import { referencesInCss } from '#svg';
import { addTime, type DrawingTime } from './DrawingTime';
import { transformEnlargement } from './enlargement';
import { filterFunctionsTime } from './filterTime';

/** What attributes or declarations add to the drawing of their element. */
export interface ArtworkStyle extends DrawingTime {
  enlargement: number;
  vertices: number;
  /** Groups that fade are drawn as a picture of their own first. */
  fades: boolean;
  references: StyleReference[];
}

interface StyleReference {
  id: string;
  /** Masks, clips and filters are drawn for the element alone; paints and markers are handed down to all that it holds. */
  foreach: 'element' | 'part' | 'vertex';
  count: number;
}

export type Declaration = [name: string, value: string];

/** `variableTime` is what filling in one variable takes. */
export function styleOf(declarations: Declaration[], variableTime: number): ArtworkStyle {
  const style = { time: 0, filterTime: 0, reachTime: 0, enlargement: 1, vertices: 0, fades: false };
  const references = new Map<string, StyleReference>();
  for (const [name, value] of declarations) {
    style.time += value.length * letterTime + variablesIn(value) * variableTime * 2 ** functionsIn(value);
    if (name === 'opacity') style.fades = true;
    if (name === 'mix-blend-mode') style.time += 0.15;
    if (name === 'd' || name === 'points') style.vertices += (value.match(/\d*\.?\d+|z/gi)?.length ?? 0) / 2;
    if (name === 'transform') style.enlargement *= transformEnlargement(value);
    if (name === 'filter') addTime(style, filterFunctionsTime(value));
    const foreach = drawnForeach(name);
    // Nobody could tell how often an element draws what it takes over.
    if (foreach === 'element' && /inherit|var\(/i.test(value)) style.time = Number.POSITIVE_INFINITY;
    for (const id of referencesInCss(value)) {
      const key = `${foreach} ${id}`;
      references.set(key, { id, foreach, count: (references.get(key)?.count ?? 0) + 1 });
    }
  }
  return { ...style, references: [...references.values()] };
}

export function variablesIn(value: string): number {
  return value.match(/var\(/gi)?.length ?? 0;
}

/** The levels of functions in each other that a value may have beside its variables. */
export function functionsIn(value: string): number {
  return Math.min(8, value.split('(').length - 1 - variablesIn(value));
}

function drawnForeach(name: string): StyleReference['foreach'] {
  if (name === 'mask' || name === 'clip-path' || name === 'filter') return 'element';
  return name === 'marker-mid' || name.startsWith('--') ? 'vertex' : 'part';
}

/** Mostly for the curves of paths. */
const letterTime = 1e-4;
