/*
 * Says where the paints, effects, styles, visibility and masks of a layer stand in a record. Rows
 * for a single record field come from `saidAs`, and keys after the spread add the variable or
 * replace what differs. Fills are the widest row, as they may also come from the background fields
 * and from `drawnParts`.
 */
import { NULL_FIG_GUID } from '../identifiers/figGuid';
import { drawnParts, type FigFieldRows, type RecordField, saidAs } from './FigFieldRow';

/** What files call the id of no style is the absent value. */
const style = <Name extends RecordField>(name: Name) => ({
  ...saidAs('styles', name, { guid: NULL_FIG_GUID }),
  variable: null,
});
/** In the oldest files frames have nothing else. */
const background = ['backgroundPaints', 'backgroundColor', 'backgroundEnabled', 'backgroundOpacity'] as const;
/**
 * Has no `from`, so each mask row names its own record field.
 */
const mask = { part: 'masks', changed: null, variable: null } as const;

/**
 * Spreads don't merge deeper levels: the `changed` of `textStyleId` replaces the one from `style`
 * whole, and so carries the kind 'text-style' without an absent value.
 */
export const look = {
  fills: {
    part: 'fills',
    from: ['fillPaints', ...background, ...drawnParts],
    changed: { fillPaints: { kind: 'paint' } },
    variable: null,
  },
  effects: { ...saidAs('effects', 'effects', []), variable: null },
  layoutGrids: { ...saidAs('effects', 'layoutGrids', []), variable: null },
  guides: { ...saidAs('effects', 'guides', []), variable: null },
  fillStyleId: style('styleIdForFill'),
  strokeStyleId: style('styleIdForStrokeFill'),
  textStyleId: {
    ...style('styleIdForText'),
    changed: { styleIdForText: { kind: 'text-style' } },
  },
  effectStyleId: style('styleIdForEffect'),
  gridStyleId: style('styleIdForGrid'),
  sharedStyleType: { ...saidAs('publishing', 'styleType'), changed: null, variable: null },
  opacity: { ...saidAs('base', 'opacity'), variable: 'OPACITY' },
  blendMode: { ...saidAs('base', 'blendMode', 'PASS_THROUGH'), variable: null },
  visible: { ...saidAs('base', 'visible'), variable: 'VISIBLE' },
  clipsContent: {
    ...saidAs('masks', 'frameMaskDisabled'),
    from: ['frameMaskDisabled', 'resizeToFit'],
    variable: null,
  },
  isMask: { ...mask, from: ['mask'] },
  maskType: { ...mask, from: ['maskType'] },
  maskIsOutline: { ...mask, from: ['maskIsOutline'] },
} satisfies Partial<FigFieldRows>;
