import { NULL_FIG_GUID } from '../identifiers/figGuid';
import { type FigFieldRows, keptAs, type RecordField, writtenAs } from './FigFieldRow';

/** Old files have other names for it. What files call the id of no style is the absent value. */
const style = <Name extends RecordField, OldName extends RecordField>(name: Name, ...oldNames: readonly OldName[]) => ({
  ...keptAs('styles', name, { guid: NULL_FIG_GUID }),
  from: [name, ...oldNames] as const,
  variable: null,
});
/** In old files frames have nothing else. */
const background = ['backgroundPaints', 'backgroundColor', 'backgroundEnabled', 'backgroundOpacity'] as const;
const mask = { part: 'masks', changed: null, variable: null } as const;

export const look = {
  fills: {
    part: 'fills',
    from: ['fillPaints', ...background],
    stale: ['fillPaints', ...background],
    changed: { fillPaints: { kind: 'paint' } },
    variable: null,
  },
  effects: { ...keptAs('effects', 'effects', []), variable: null },
  layoutGrids: { ...keptAs('effects', 'layoutGrids', []), variable: null },
  guides: { ...keptAs('effects', 'guides', []), variable: null },
  fillStyleId: style('styleIdForFill', 'inheritFillStyleID', 'inheritFillStyleIDForBackground'),
  strokeStyleId: style('styleIdForStrokeFill', 'inheritFillStyleIDForStroke'),
  textStyleId: {
    ...style('styleIdForText', 'inheritTextStyleID'),
    changed: { styleIdForText: { kind: 'text-style' } },
  },
  effectStyleId: style('styleIdForEffect', 'inheritEffectStyleID'),
  gridStyleId: style('styleIdForGrid', 'inheritGridStyleID'),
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
