/*
 * Rows for paints, effects, grids, masks and visibility, together with the ids of the shared
 * styles that may supply some of them. A row's `style` links a value to its id field;
 * `styleFields.ts` builds its map from these links, and the edits in `writeNode.ts` use that to
 * detach a style once its value is replaced. The functions at the end copy and scale the values
 * that are lists of records.
 */
import type { LayoutGrid } from '../layout/LayoutGrid';
import { cloneEach, cloneEffects, clonePaints } from '../nodes/cloneRecords';
import type { Effect } from '../paints/Effect';
import type { Paint } from '../paints/Paint';
import { type FieldRows, plain } from './FieldRow';
import { scaleParts } from './scaling';

const own = { ...plain, instances: 'instance', stays: 'look' } as const;
const mask = { ...own, instances: 'always' } as const;
const styleOfLook = { ...own, refers: true } as const;
/**
 * A style id stays with a replaced layer exactly when the values that it supplies do: strokes and
 * effects stay and so do their ids, while fills, texts and grids go and take theirs along.
 */
const styleOfContent = { ...styleOfLook, stays: null } as const;

export const look = {
  fills: {
    ...plain,
    copy: clonePaints,
    instances: 'instance',
    scale: scaleFills,
    text: 'ink',
    outline: 'combined',
    style: 'fillStyleId',
    variable: 'COLOR',
    refers: true,
  },
  effects: { ...own, copy: cloneEffects, scale: scaleEffects, style: 'effectStyleId' },
  layoutGrids: { ...own, copy: cloneGrids, scale: scaleGrids, style: 'gridStyleId', stays: null },
  guides: { ...own, copy: cloneEach, instances: 'layers', stays: null },
  fillStyleId: styleOfContent,
  strokeStyleId: styleOfLook,
  textStyleId: styleOfContent,
  effectStyleId: styleOfLook,
  gridStyleId: styleOfContent,
  sharedStyleType: { ...own, instances: 'never', stays: null },
  opacity: { ...own, variable: 'FLOAT' },
  blendMode: own,
  visible: {
    ...own,
    instances: 'layers',
    layout: 'presence',
    outline: 'combined',
    variable: 'BOOLEAN',
    stays: 'place',
  },
  clipsContent: { ...own, stays: null },
  isMask: { ...mask, layout: 'presence' },
  maskType: mask,
  maskIsOutline: mask,
} satisfies Partial<FieldRows>;

function scaleFills(fills: readonly Paint[], factor: number): Paint[] {
  // `scaleParts` skips whatever isn't a number, so the two nested records need scaling of their
  // own. The conditional spreads add no key to a paint that had none.
  return clonePaints(fills).map((fill) => ({
    ...scaleParts(fill, factor, 'scale', 'spacing'),
    ...(fill.patternSpacing && { patternSpacing: scaleParts(fill.patternSpacing, factor, 'x', 'y') }),
    ...(fill.noiseSize && { noiseSize: scaleParts(fill.noiseSize, factor, 'x', 'y') }),
  }));
}

function scaleEffects(effects: readonly Effect[], factor: number): Effect[] {
  // The offset is a record and would be passed over beside the radius. At factor 2, a radius of 4
  // with offset 0, 3 becomes 8 with 0, 6.
  return cloneEffects(effects).map((effect) => ({
    ...scaleParts(effect, factor, 'radius', 'spread'),
    offset: scaleParts(effect.offset, factor, 'x', 'y'),
  }));
}

function cloneGrids(grids: readonly LayoutGrid[]): LayoutGrid[] {
  // Spreading a grid would still share its colour record, hence the second copy.
  return grids.map((grid) => ({ ...grid, ...(grid.color && { color: { ...grid.color } }) }));
}

function scaleGrids(grids: readonly LayoutGrid[], factor: number): LayoutGrid[] {
  return cloneGrids(grids).map((grid) => scaleParts(grid, factor, 'offset', 'sectionSize', 'gutterSize'));
}
