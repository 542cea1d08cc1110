import { z } from 'zod';

export const BEHAVIOUR_KINDS = [
  'button',
  'textField',
  'textarea',
  'numberField',
  'toggle',
  'switch',
  'checkbox',
  'radio',
  'radioGroup',
  'toggleGroup',
  'slider',
  'progress',
  'tabs',
  'collapsible',
  'accordion',
] as const;

export type BehaviourKind = (typeof BEHAVIOUR_KINDS)[number];

export const BEHAVIOUR_STATES = ['rest', 'hover', 'pressed', 'focus', 'disabled'] as const;

const text = z.string();
const finite = z.number();

const numberValue = z
  .object({ min: finite, max: finite, step: finite, default: finite })
  .refine(({ min, max, step }) => max > min && step > 0, 'A number value needs max above min and a positive step');

/** The control that a component stands for, and which of its properties and layers play which part in it. */
export const componentBehaviour = z.object({
  kind: z.enum(BEHAVIOUR_KINDS),
  /** `on` and `off` are the values of a variant property. */
  booleans: z.record(text, z.object({ propertyId: text, on: text.exactOptional(), off: text.exactOptional() })),
  texts: z.record(text, z.object({ propertyId: text })).default({}),
  numbers: z.record(text, numberValue),
  /** Property ids. */
  parts: z.record(text, text),
  /** The value of the property in each state. */
  states: z
    .object({
      propertyId: text,
      rest: text.exactOptional(),
      hover: text.exactOptional(),
      pressed: text.exactOptional(),
      focus: text.exactOptional(),
      disabled: text.exactOptional(),
    })
    .exactOptional(),
});

export type ComponentBehaviour = z.infer<typeof componentBehaviour>;
