import type { Keyframe } from '../keyframes/Keyframe';
import type { AnimationProject, Composition, CompositionFrame, LayerEffect } from './AnimationProject';

/** The fields that every record of a kind has, and those that some have. What is added later belongs to the latter: all that is stored lacks it. */
export interface FieldSet {
  readonly required: readonly string[];
  readonly optional: readonly string[];
}

/** The record with its fields in the table's order, so that what comes from anywhere is written alike. */
export function inFieldOrder<Kind extends object>(record: Kind, { required, optional }: FieldSet): Kind {
  const fields = [...required, ...optional].filter((field) => Object.hasOwn(record, field));
  return Object.fromEntries(fields.map((field) => [field, Reflect.get(record, field)])) as Kind; // the same fields
}

type FieldTable<Kind> = {
  readonly [Field in keyof Kind]-?: Partial<Kind> extends Pick<Kind, Field> ? 'optional' : 'required';
};

function fieldSet<Kind>(table: FieldTable<Kind>): FieldSet {
  const having = (use: 'optional' | 'required') =>
    Object.entries(table).flatMap(([field, its]) => (its === use ? [field] : []));
  return { required: having('required'), optional: having('optional') };
}

/** What a composition has beside its layers, the project's own composition included. */
export const frameSettings = fieldSet<Omit<CompositionFrame, 'layers'>>({
  width: 'required',
  height: 'required',
  fps: 'required',
  duration: 'required',
  background: 'required',
});

const frameFields = { required: [...frameSettings.required, 'layers'], optional: frameSettings.optional };

/** What a project has beside its own composition. */
export const projectSettings = fieldSet<Omit<AnimationProject, keyof CompositionFrame>>({
  schemaVersion: 'required',
  id: 'required',
  title: 'required',
  compositions: 'optional',
  createdAt: 'required',
  updatedAt: 'required',
});

/** What only nested compositions have. */
export const compositionSettings = fieldSet<Omit<Composition, keyof CompositionFrame>>({
  id: 'required',
  name: 'required',
});

const withFrameFields = ({ required, optional }: FieldSet): FieldSet => ({
  required: [...required, ...frameFields.required],
  optional: [...optional, ...frameFields.optional],
});

export const projectFields = withFrameFields(projectSettings);
export const compositionFields = withFrameFields(compositionSettings);

/** The record with the frame of another one. What that lacks, it has no more. */
export function withFrame<Kind extends CompositionFrame>(record: Kind, frame: CompositionFrame): Kind {
  const own = Object.entries(record).filter(([field]) => !frameFieldNames.has(field));
  return { ...Object.fromEntries(own), ...inFieldOrder(frame, frameFields) } as Kind; // fromEntries forgets the names
}

const frameFieldNames = new Set([...frameFields.required, ...frameFields.optional]);

export const effectFields = fieldSet<LayerEffect>({
  id: 'required',
  type: 'required',
  enabled: 'required',
  params: 'required',
  tracks: 'required',
});

export const keyframeFields = fieldSet<Keyframe>({
  id: 'required',
  time: 'required',
  value: 'required',
  easing: 'required',
  bezier: 'optional',
});
