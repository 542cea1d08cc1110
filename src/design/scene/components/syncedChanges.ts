import { isDeepEqual } from '#basics';
import type { NodeGraph } from '../document/NodeGraph';
import { withStyleIds } from '../document/writeNode';
import { fieldsOfStyle, styleFieldOf } from '../fields/styleFields';
import { agreesOn } from '../nodes/agreesOn';
import { cloneField } from '../nodes/cloneNodeFields';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import { strokeShapeFields } from '../paints/strokeShapeFields';
import { sizingModeWithParent } from '../resizing/sizingModes';
import { placeAtTextSize } from '../text/placeAtTextSize';
import { bindingName } from './bindingNames';
import { type ConstrainedBox, constrainedBox } from './constrainedBox';
import { typeInInstance } from './copyIntoInstance';
import type { FollowedRooms } from './followedRooms';
import type { KeptFields } from './keptFields';
import type { PropertyValues } from './propertyValues';
import type { KeptBox } from './settledBoxes';
import { INSTANCE_SYNC_FIELDS, SYNCED_CHILD_FIELDS, TEXT_OVERRIDE_FIELDS } from './syncFields';

export type ChangeDraft = { -readonly [Field in keyof NodeChanges]: NodeChanges[Field] };

/** What an instance has to take over from its component, which is given at the instance's scale. */
export function changesOfInstance(
  component: DesignNode,
  instance: DesignNode,
  parent: DesignNode | undefined,
  kept: KeptFields,
  box?: KeptBox,
): NodeChanges {
  const source = box ? Object.assign({ ...component }, { width: box.width, height: box.height }) : component;
  const changes: ChangeDraft = { ...changesOfSwappedInstance(source, instance, kept) };
  dropDerivedSizes(changes, component, instance, parent);
  return changes;
}

/** The same for an instance that comes to show this component, at its size. */
export function changesOfSwappedInstance(component: DesignNode, instance: DesignNode, kept: KeptFields): NodeChanges {
  const changes = differences(component, instance, INSTANCE_SYNC_FIELDS, (field) =>
    staysWithStyle(kept, field, instance),
  );
  keepStrokeShape(changes, instance, kept);
  return withStyleIds(instance, { ...changes, ...changedBindings(component, instance, kept) });
}

export interface FollowedChild {
  readonly graph: NodeGraph;
  /** The child of the component, at the scale that it has in the instance. */
  readonly source: DesignNode;
  readonly rooms: FollowedRooms;
  readonly child: DesignNode;
  readonly parent: DesignNode;
  readonly kept: KeptFields;
  readonly values: PropertyValues;
  /** The one that the child keeps, because nothing changed that it follows from. */
  readonly box?: KeptBox | undefined;
}

/** What a layer inside an instance has to take over from the one that it follows, but for outlines: they follow from its size. */
export function changesOfChild(followedChild: FollowedChild): NodeChanges {
  const { graph, source: own, rooms, child, parent, kept, values, box: keptBox } = followedChild;
  // A swapped instance looks like its own component and takes over its place alone.
  const isSwapped = kept.names('componentId');
  const source = isSwapped ? Object.assign({ ...own }, { width: child.width, height: child.height }) : own;
  const isPlaced = parent.layoutMode === 'NONE' || source.layoutPositioning === 'ABSOLUTE';
  const box = !keptBox && isPlaced ? constrainedBox(graph, source, rooms) : null;
  const followed = Object.assign({ ...source }, keptBox ?? (box && withoutRounding(box, child)));
  const stays = (field: NodeField): boolean => {
    if (isSwapped && componentFields.has(field)) return true;
    if (field === 'x' || field === 'y') return !isPlaced;
    if (field === 'text' || field === 'visible') return values[field] !== undefined || kept.has(field);
    if (field === 'styleRuns' || field === 'textParagraphs') return stays('text') || kept.has(field);
    return staysWithStyle(kept, field, child);
  };
  const changes = differences(followed, child, SYNCED_CHILD_FIELDS, stays);
  keepStrokeShape(changes, child, kept);
  const { componentScale, componentPropertyReferences } = source;
  if (child.componentScale !== componentScale) changes.componentScale = componentScale;
  if (!isDeepEqual(child.componentPropertyReferences, componentPropertyReferences)) {
    changes.componentPropertyReferences = cloneField('componentPropertyReferences', componentPropertyReferences);
  }
  if (!isSwapped && child.type !== typeInInstance(source.type)) changes.type = typeInInstance(source.type);
  if (!stays('fills') && !stays('strokes') && !isDeepEqual(child.pluginData, source.pluginData)) {
    // Exact colours and shaders of the paints lie there.
    changes.pluginData = cloneField('pluginData', source.pluginData);
  }
  if (!isSwapped) Object.assign(changes, changedBindings(source, child, kept));
  if (values.text !== undefined && values.text !== child.text) changes.text = values.text;
  if (values.visible !== undefined && values.visible !== child.visible) changes.visible = values.visible;
  dropDerivedSizes(changes, source, child, parent);
  if (isPlaced) keepTextPlace(changes, followed, child);
  return withStyleIds(child, changes);
}

/** What an instance takes from the component that it shows. */
const componentFields: ReadonlySet<string> = new Set([...INSTANCE_SYNC_FIELDS, 'name']);

function differences(
  source: DesignNode,
  target: DesignNode,
  fields: readonly NodeField[],
  stays: (field: NodeField) => boolean,
): ChangeDraft {
  const changes: Partial<Record<NodeField, unknown>> = {};
  for (const field of fields) {
    if (field === 'boundVariables' || isDeepEqual(source[field], target[field], shortNumberStep) || stays(field))
      continue;
    changes[field] = cloneField(field, source[field]);
  }
  return changes as ChangeDraft;
}

/** Files have numbers of 32 bits, from which what a scaled instance follows differs a little. This is twice the way from one to the next, as a part of it. */
const shortNumberStep = 2 ** -22;

/** Files can say how thick the strokes of a layer in an instance are while their colours follow the component. */
function keepStrokeShape(changes: ChangeDraft, node: DesignNode, kept: KeptFields): void {
  if (!changes.strokes) return;
  const own = strokeShapeFields.filter(([, field]) => kept.has(field)).map(([part, field]) => [part, node[field]]);
  if (!own.length) return;
  changes.strokes = changes.strokes.map((stroke) => ({ ...stroke, ...Object.fromEntries(own) }));
  if (isDeepEqual(changes.strokes, node.strokes)) delete changes.strokes;
}

/** A value and the shared style that it comes from stay together. */
function staysWithStyle(kept: KeptFields, field: NodeField, node: DesignNode): boolean {
  if (kept.has(field)) return true;
  const styleField = styleFieldOf(field);
  // Files also say that a layer has no style, where it has another weight than that.
  return styleField
    ? kept.has(styleField) && node[styleField] !== null
    : fieldsOfStyle(field).some((each) => kept.has(each));
}

/** The source's variables, but for the fields whose binding was changed in the instance. */
function changedBindings(source: DesignNode, target: DesignNode, kept: KeptFields): NodeChanges {
  if (kept.names('boundVariables')) return {};
  const boundVariables = { ...source.boundVariables };
  const variableBindingScales = { ...source.variableBindingScales };
  const fields = new Set(
    [source.boundVariables, target.boundVariables, target.variableBindingScales].flatMap(Object.keys),
  );
  for (const field of fields) {
    if (!kept.names(bindingName(field))) continue;
    takeEntry(boundVariables, target.boundVariables, field);
    takeEntry(variableBindingScales, target.variableBindingScales, field);
  }
  return {
    ...(!isDeepEqual(boundVariables, target.boundVariables) && { boundVariables }),
    ...(!isDeepEqual(variableBindingScales, target.variableBindingScales) && { variableBindingScales }),
  };
}

function takeEntry<Value>(entries: Record<string, Value>, from: Readonly<Record<string, Value>>, key: string): void {
  if (Object.hasOwn(from, key)) entries[key] = from[key];
  else delete entries[key];
}

/** Files round places otherwise than `resizeWithConstraintsExact` does. What differs by that alone stays where it is. */
function withoutRounding(box: ConstrainedBox, old: DesignNode) {
  const settled = (value: number, before: number) => (Math.abs(value - before) < 1 / 128 ? before : value);
  return {
    x: settled(box.x, old.x),
    y: settled(box.y, old.y),
    width: settled(box.width, old.width),
    height: settled(box.height, old.height),
    ...(box.rotation !== undefined && { rotation: settled(box.rotation, old.rotation) }),
  };
}

/** Sizes that layout or the letters of a text give are left to them. */
function dropDerivedSizes(
  changes: ChangeDraft,
  source: DesignNode,
  target: DesignNode,
  parent: DesignNode | undefined,
): void {
  if (changes.width === undefined && changes.height === undefined) return;
  const merged: DesignNode = Object.assign({ ...target }, changes);
  const isDerived = (axis: 'HORIZONTAL' | 'VERTICAL') => {
    const mode = sizingModeWithParent(parent, merged, axis);
    return mode === 'FILL' || (mode === 'HUG' && merged.layoutMode !== 'NONE');
  };
  if (isDerived('HORIZONTAL')) delete changes.width;
  if (isDerived('VERTICAL')) delete changes.height;
  if (merged.type !== 'TEXT') return;
  const breaksAlike = merged.textAutoResize !== 'HEIGHT' || (changes.width ?? target.width) === source.width;
  const isAlike = breaksAlike && agreesOn(textSizeFields, merged, source);
  const givesSides = { WIDTH_AND_HEIGHT: ['width', 'height'], HEIGHT: ['height'], NONE: [], TRUNCATE: [] } as const;
  // Letters don't grow with the group that takes them along.
  for (const side of givesSides[merged.textAutoResize]) {
    if (isAlike && changes[side] !== undefined && source[side] !== target[side]) changes[side] = source[side];
    else delete changes[side];
  }
}

/** A text that is wider or narrower than the one that it follows has the same middle, or the same edge, as its alignment says. */
export function keepTextPlace(changes: ChangeDraft, followed: DesignNode, child: DesignNode): void {
  const merged: DesignNode = Object.assign({ ...child }, changes);
  if (merged.type !== 'TEXT' || merged.textAutoResize !== 'WIDTH_AND_HEIGHT' || merged.width === followed.width) return;
  const { x, y, width, height } = followed;
  const own = { width: merged.width, height: merged.height };
  const place = { x, y, ...placeAtTextSize(Object.assign(merged, { x, y, width, height }), own) };
  for (const field of ['x', 'y'] as const) {
    if (Math.abs(place[field] - child[field]) < placeTolerance) delete changes[field];
    else changes[field] = place[field];
  }
}

/** Files round places. */
const placeTolerance = 1 / 128;

/** Texts that agree on these have the same size. */
const textSizeFields = TEXT_OVERRIDE_FIELDS.filter((field) => field !== 'name');
