import type { BehaviourKind } from '#design/scene';

/** What a part of the UI kit stands for in a design. */
export type UiKitPartRole =
  /** The component itself, by the kind of control that it is. */
  | { readonly role: 'root'; readonly kind: BehaviourKind }
  | { readonly role: 'part'; readonly part: string }
  /** Each layer in a part. */
  | { readonly role: 'repeat'; readonly container: string }
  /** The text that shows a value. */
  | { readonly role: 'input'; readonly valueId: string }
  /** A mere frame around others. */
  | { readonly role: 'frame' };

const root = (kind: BehaviourKind): UiKitPartRole => ({ role: 'root', kind });
const part = (name: string): UiKitPartRole => ({ role: 'part', part: name });
const repeat = (container: string): UiKitPartRole => ({ role: 'repeat', container });
const input = (valueId: string): UiKitPartRole => ({ role: 'input', valueId });

/** By component and part; the first part that fits a role is taken. */
export const UI_KIT_PART_ROLES: Readonly<Record<string, Readonly<Record<string, UiKitPartRole>>>> = {
  Button: { Root: root('button') },
  Toggle: { Root: root('toggle') },
  Switch: { Root: root('switch'), Thumb: part('thumb') },
  Checkbox: { Root: root('checkbox'), Indicator: part('indicator') },
  RadioGroup: { Root: root('radioGroup'), Item: root('radio'), Indicator: part('indicator') },
  ToggleGroup: { Root: root('toggleGroup'), Item: root('toggle') },
  Slider: { Root: root('slider'), Track: part('track'), Range: part('range'), Thumb: part('thumb') },
  Progress: { Root: root('progress'), Track: part('track'), Indicator: part('indicator') },
  Tabs: { Root: root('tabs'), List: part('list'), Trigger: repeat('list'), Content: repeat('panels') },
  Collapsible: { Root: root('collapsible'), Trigger: part('trigger'), Content: part('content') },
  Accordion: {
    Root: root('accordion'),
    Item: root('collapsible'),
    Header: { role: 'frame' },
    Trigger: part('trigger'),
    Content: part('content'),
  },
  NumberField: {
    Root: root('numberField'),
    Input: input('text'),
    Increment: part('increment'),
    Decrement: part('decrement'),
  },
  TextField: { Root: root('textField'), Input: input('value') },
  Textarea: { Root: root('textarea'), Input: input('value') },
};

/** The first part of a component whose role passes the test, as "Tabs.List". */
export function findUiKitPart(component: string, test: (role: UiKitPartRole) => boolean): string | undefined {
  const found = partsOf(component).find(([, role]) => test(role));
  return found && `${component}.${found[0]}`;
}

function partsOf(component: string): [name: string, role: UiKitPartRole][] {
  return Object.hasOwn(UI_KIT_PART_ROLES, component) ? Object.entries(UI_KIT_PART_ROLES[component]) : [];
}
