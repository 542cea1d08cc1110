import type { LayoutGrid } from '../layout/LayoutGrid';
import { cloneEach, cloneEffects, clonePaints } from '../nodes/cloneRecords';
import type { Effect } from '../paints/Effect';
import type { Paint } from '../paints/Paint';
import type { FieldRows } from './FieldRow';
import { scaleParts } from './scaling';

const plain = {
  copy: null,
  instances: 'instance',
  scale: null,
  stretches: false,
  layout: null,
  text: null,
  style: null,
  variable: null,
  refers: false,
  stays: 'look',
} as const;
const mask = { ...plain, instances: 'always' } as const;
const styleOfLook = { ...plain, refers: true } as const;
const styleOfContent = { ...styleOfLook, stays: null } as const;

export const look = {
  fills: {
    copy: clonePaints,
    instances: 'instance',
    scale: scaleFills,
    stretches: false,
    layout: null,
    text: 'ink',
    style: 'fillStyleId',
    variable: 'COLOR',
    refers: true,
    stays: null,
  },
  effects: { ...plain, copy: cloneEffects, scale: scaleEffects, style: 'effectStyleId' },
  layoutGrids: { ...plain, copy: cloneGrids, scale: scaleGrids, style: 'gridStyleId', stays: null },
  guides: { ...plain, copy: cloneEach, instances: 'layers', stays: null },
  fillStyleId: styleOfContent,
  strokeStyleId: styleOfLook,
  textStyleId: styleOfContent,
  effectStyleId: styleOfLook,
  gridStyleId: styleOfContent,
  sharedStyleType: { ...plain, instances: 'never', stays: null },
  opacity: { ...plain, variable: 'FLOAT' },
  blendMode: plain,
  visible: { ...plain, instances: 'layers', layout: 'presence', variable: 'BOOLEAN', stays: 'place' },
  clipsContent: { ...plain, stays: null },
  isMask: mask,
  maskType: mask,
  maskIsOutline: mask,
} satisfies Partial<FieldRows>;

function scaleFills(fills: readonly Paint[], factor: number): Paint[] {
  return clonePaints(fills).map((fill) => ({
    ...scaleParts(fill, factor, 'scale', 'spacing'),
    ...(fill.patternSpacing && { patternSpacing: scaleParts(fill.patternSpacing, factor, 'x', 'y') }),
    ...(fill.noiseSize && { noiseSize: scaleParts(fill.noiseSize, factor, 'x', 'y') }),
  }));
}

function scaleEffects(effects: readonly Effect[], factor: number): Effect[] {
  return cloneEffects(effects).map((effect) => ({
    ...scaleParts(effect, factor, 'radius', 'spread'),
    offset: scaleParts(effect.offset, factor, 'x', 'y'),
  }));
}

function cloneGrids(grids: readonly LayoutGrid[]): LayoutGrid[] {
  return grids.map((grid) => ({ ...grid, ...(grid.color && { color: { ...grid.color } }) }));
}

function scaleGrids(grids: readonly LayoutGrid[], factor: number): LayoutGrid[] {
  return cloneGrids(grids).map((grid) => scaleParts(grid, factor, 'offset', 'sectionSize', 'gutterSize'));
}
