/*
 * Says in which record fields auto layout and grids are found, and what kind of change each of
 * them makes. Small helpers build a row around one record field, and the table then overrides
 * `from` or `variable` where a row differs. Grid rows read plugin data instead of fields of their
 * own.
 */
import type { FigFieldRows, OverrideKind, RecordField } from './FigFieldRow';

/**
 * The record field's name becomes the key of `changed`. Without a default the entry has no
 * `absent` key at all; false and 0 do count as defaults, since only undefined is tested.
 */
const stack = <Name extends RecordField>(name: Name, kind: OverrideKind, absent?: unknown) => ({
  part: 'stack' as const,
  from: [name] as const,
  changed: { [name]: absent === undefined ? { kind } : { kind, absent } },
});
/**
 * `plain('stackWrap', 'NO_WRAP')` reads `stackWrap`, and its `changed` is `{ stackWrap: { kind:
 * 'node', absent: 'NO_WRAP' } }`.
 */
const plain = <Name extends RecordField>(name: Name, absent: unknown) => ({
  ...stack(name, 'node', absent),
  variable: null,
});
/**
 * Sets no `variable`, so the rows built on it add their own.
 */
const distance = <Name extends RecordField>(name: Name) => stack(name, 'layout-distance');
/** Old files say it once for all sides. */
const padding = <Name extends RecordField>(name: Name) => ({
  ...distance(name),
  from: [name, 'stackPadding'] as const,
});

/** The studio's own grids lie in plugin data. */
export const inGridData = { part: 'grid', from: ['pluginData'] } as const;
/**
 * These values are read from plugin data, but a change of them is entered under `stackMode`.
 */
const ofGrid = { ...inGridData, changed: { stackMode: { kind: 'arrangement' } } } as const;

/**
 * Later keys win, so a longer `from` must stand after the spread, or the helper's single name
 * would replace it. The names of the paddings are uneven: `stackVerticalPadding` is the top and
 * `stackHorizontalPadding` the left, while right and bottom have names of their own.
 */
export const layout = {
  layoutMode: {
    ...stack('stackMode', 'arrangement'),
    from: ['stackMode', 'pluginData'],
    variable: null,
  },
  layoutDirection: {
    part: 'plugins',
    from: ['pluginData'],
    changed: { pluginData: { kind: 'metadata' } },
    variable: null,
  },
  layoutWrap: plain('stackWrap', 'NO_WRAP'),
  primaryAxisAlign: { ...plain('stackPrimaryAlignItems', 'MIN'), from: ['stackPrimaryAlignItems', 'stackJustify'] },
  counterAxisAlign: {
    ...plain('stackCounterAlignItems', 'MIN'),
    from: ['stackCounterAlignItems', 'stackCounterAlign', 'pluginData'],
  },
  counterAxisAlignContent: {
    part: 'stack',
    from: ['stackCounterAlignContent'],
    changed: null,
    variable: null,
  },
  primaryAxisSizing: { ...stack('stackPrimarySizing', 'layout-mode'), variable: null },
  counterAxisSizing: { ...stack('stackCounterSizing', 'layout-mode'), variable: null },
  itemSpacing: { ...distance('stackSpacing'), variable: 'STACK_SPACING' },
  counterAxisSpacing: {
    ...distance('stackCounterSpacing'),
    from: ['stackCounterSpacing', 'stackSpacing'],
    variable: 'STACK_COUNTER_SPACING',
  },
  paddingTop: { ...padding('stackVerticalPadding'), variable: 'STACK_PADDING_TOP' },
  paddingRight: { ...padding('stackPaddingRight'), variable: 'STACK_PADDING_RIGHT' },
  paddingBottom: { ...padding('stackPaddingBottom'), variable: 'STACK_PADDING_BOTTOM' },
  paddingLeft: { ...padding('stackHorizontalPadding'), variable: 'STACK_PADDING_LEFT' },
  gridTemplateColumns: { ...ofGrid, variable: null },
  gridTemplateRows: { ...ofGrid, variable: null },
  gridColumnGap: { ...ofGrid, variable: 'GRID_COLUMN_GAP' },
  gridRowGap: { ...ofGrid, variable: 'GRID_ROW_GAP' },
  strokesIncludedInLayout: plain('bordersTakeSpace', false),
  itemReverseZIndex: plain('stackReverseZIndex', false),
} satisfies Partial<FigFieldRows>;
