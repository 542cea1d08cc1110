import { NULL_FIG_GUID } from '../identifiers/figGuid';
import { drawnParts, type FigFieldRows, keptAs, type RecordField, writtenAs } from './FigFieldRow';

/** What files call the id of no style is the absent value. */
const style = <Name extends RecordField>(name: Name) => ({
  ...keptAs('styles', name, { guid: NULL_FIG_GUID }),
  variable: null,
});
/** In the oldest files frames have nothing else. */
const background = ['backgroundPaints', 'backgroundColor', 'backgroundEnabled', 'backgroundOpacity'] as const;
const mask = { part: 'masks', changed: null, variable: null } as const;

export const look = {
  fills: {
    part: 'fills',
    from: ['fillPaints', ...background, ...drawnParts],
    stale: ['fillPaints', ...background, ...drawnParts],
    changed: { fillPaints: { kind: 'paint' } },
    variable: null,
  },
  effects: { ...keptAs('effects', 'effects', []), variable: null },
  layoutGrids: { ...keptAs('effects', 'layoutGrids', []), variable: null },
  guides: { ...keptAs('effects', 'guides', []), variable: null },
  fillStyleId: style('styleIdForFill'),
  strokeStyleId: style('styleIdForStrokeFill'),
  textStyleId: {
    ...style('styleIdForText'),
    changed: { styleIdForText: { kind: 'text-style' } },
  },
  effectStyleId: style('styleIdForEffect'),
  gridStyleId: style('styleIdForGrid'),
  sharedStyleType: { ...keptAs('publishing', 'styleType'), changed: null, variable: null },
  opacity: { ...writtenAs('base', 'opacity'), changed: { opacity: { kind: 'scalar' } }, variable: 'OPACITY' },
  blendMode: { ...keptAs('base', 'blendMode', 'PASS_THROUGH'), variable: null },
  visible: { ...writtenAs('base', 'visible'), changed: { visible: { kind: 'visible' } }, variable: 'VISIBLE' },
  clipsContent: {
    ...keptAs('masks', 'frameMaskDisabled'),
    from: ['frameMaskDisabled', 'resizeToFit'],
    variable: null,
  },
  isMask: { ...mask, from: ['mask'], stale: ['mask'] },
  maskType: { ...mask, from: ['maskType'], stale: ['maskType'] },
  maskIsOutline: { ...mask, from: ['maskIsOutline'], stale: ['maskIsOutline'] },
} satisfies Partial<FigFieldRows>;
