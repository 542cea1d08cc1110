import { isDeepEqual } from '#basics';
import {
  type DesignNode,
  findMainComponent,
  forEachOverride,
  getSizingMode,
  INSTANCE_SYNC_FIELDS,
  instanceName,
  instancesAround,
  isRowOrColumn,
  isSlotAssigned,
  type LayoutAxis,
  type NodeField,
  overridesOf,
  paintOfBinding,
  type SceneGraph,
  strokeShapeFields,
  styleFieldOf,
} from '#design/scene';
import {
  FIG_OVERRIDE_PROPERTIES,
  type OverrideField,
  type OverrideProperty,
  overrideFieldsFor,
} from '../../components/overrideProperties';
import { mergeConsumptionMaps } from '../../reading/variableBindings';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { guidPathKey, instanceGuidPath, overrideTargetGuid, sourceComponentOf } from '../identity/instanceAddresses';
import { nodeGuidForWrite } from '../identity/nodeGuids';
import { styleReferenceOrNone } from '../identity/styleReferences';
import { strokePaintsWithBindings } from '../look/figPaints';
import { resolveNodeForWrite } from '../resolveNodeForWrite';
import { overrideBindingEntry } from '../variables/bindingRecords';
import { leadsNowhere } from '../variables/leadsNowhere';
import { KeptOverrides } from './KeptOverrides';
import { overriddenPluginData } from './overriddenPluginData';
import { createNodeFields, uniformScaleOf } from './overrideNodeFields';
import { ownPlace } from './ownPlace';
import { writeAssignments } from './writeAssignments';
import type { WriteTree } from './writeSlotContent';

/**
 * What an instance, and those nested in it, changed about the layers that they show. `said` are the file's own records of it, whose words stay as far
 * as they hold.
 */
export function writeInstanceOverrides(
  context: FigWriteContext,
  instance: DesignNode,
  said: readonly Fig.NodeChange[],
  writeTree: WriteTree,
): readonly Fig.NodeChange[] {
  const { graph } = context;
  const fieldsOf = createNodeFields(context, instance);
  const guidOf = overrideTargetGuid(context);
  const kept = new KeptOverrides(context, instance, said);
  const records: Fig.NodeChange[] = [];
  const changed = new Map<DesignNode, readonly Fig.GUID[]>();
  const collect = (holder: DesignNode) =>
    forEachOverride(holder.instanceOverrides, (targetId, field, value) => {
      const target = targetId ? graph.getNode(targetId) : holder;
      const guids = target && instanceGuidPath(graph, instance, target, guidOf);
      if (!guids) return;
      const override = { context, instance, holder, target, value, guids, fieldsOf };
      const isSaid = kept.says(guids, target, field);
      const fields = isSaid ? field === 'componentId' && lookSinceSwap(override) : overriddenFields(override, field);
      if (fields || !isSaid) changed.set(target, guids);
      if (fields) records.push({ guidPath: { guids: [...guids] }, ...fields });
    });
  const choose = (nested: DesignNode) => {
    const guids = instanceGuidPath(graph, instance, nested, guidOf);
    if (!guids) return;
    const componentPropAssignments = writeAssignments(context, nested, writeTree);
    const isSaid = kept.says(guids, nested, 'componentPropertyAssignments');
    if (isSaid && kept.chooses(guids, componentPropAssignments)) return;
    if (componentPropAssignments.length) records.push({ guidPath: { guids: [...guids] }, componentPropAssignments });
  };
  /** Files call an instance that shows another component like that one, and have it stand in its parent as that does. */
  const keepOwn = (nested: DesignNode) => {
    const [holder = instance] = instancesAround(graph, nested);
    const model = graph.getNode(sourceComponentOf(holder, nested) ?? '');
    const component = findMainComponent(graph, nested);
    if (!model || !component || component === findMainComponent(graph, model)) return;
    const hasOwnName = nested.name !== instanceName(graph, component);
    const own = { ...ownPlace(nested, component), ...(hasOwnName && { name: nested.name }) };
    const guids = Object.keys(own).length ? instanceGuidPath(graph, instance, nested, guidOf) : undefined;
    if (guids) records.push({ guidPath: { guids: [...guids] }, ...own });
  };
  const keepLost = (node: DesignNode) => {
    const [holder = instance] = instancesAround(graph, node);
    const guids = instanceGuidPath(graph, instance, node, guidOf);
    if (!guids) return;
    for (const field of lostFields(graph, node, graph.getNode(sourceComponentOf(holder, node) ?? ''))) {
      const override = { context, instance, holder, target: node, value: node[field], guids, fieldsOf };
      records.push({ guidPath: { guids: [...guids] }, ...overriddenFields(override, field) });
    }
  };
  const visit = (node: DesignNode) => {
    // What a layer becomes as a picture follows no component.
    if (node !== instance && node.source.editedFields.includes('exportSettings')) {
      const guids = instanceGuidPath(graph, instance, node, guidOf);
      if (guids) changed.set(node, guids);
    }
    if (node !== instance && Object.keys(node.boundVariables).length) keepLost(node);
    if (node.type === 'INSTANCE' && node !== instance) {
      choose(node);
      keepOwn(node);
    }
    if (node.type === 'INSTANCE') collect(node);
    // What lies in its slots is written with them.
    if (node === instance || !isSlotAssigned(graph, node)) for (const child of graph.getChildren(node.id)) visit(child);
  };
  visit(instance);
  for (const [target, guids] of kept.withMetadata()) changed.set(target, guids);
  for (const [target, guids] of changed) {
    const pluginData = overriddenPluginData(context, instance, target);
    if (pluginData) records.push({ guidPath: { guids: [...guids] }, pluginData });
  }
  return mergeOverrideRecords(kept.records(changed), records);
}

/** What a layer has kept of a variable that leads nowhere any more, and its component has otherwise. */
function lostFields(graph: SceneGraph, node: DesignNode, model: DesignNode | undefined): readonly NodeField[] {
  if (!model) return [];
  const isLost = (field: string) =>
    leadsNowhere(graph, node, field) &&
    overrideFieldsFor(field).length > 0 &&
    !isDeepEqual(Reflect.get(node, field), Reflect.get(model, field));
  return Object.keys(node.boundVariables).filter(isLost) as NodeField[]; // paints have no field of their own
}

interface Override {
  readonly context: FigWriteContext;
  readonly instance: DesignNode;
  /** The instance that remembers it: the one above, or one nested in it. */
  readonly holder: DesignNode;
  readonly target: DesignNode;
  /** What the instance has stored for the field. */
  readonly value: unknown;
  readonly guids: readonly Fig.GUID[];
  /** The target's record, each worked out once. */
  readonly fieldsOf: (target: DesignNode) => Fig.NodeChange;
}

function overriddenFields(override: Override, field: string): Fig.NodeChange | undefined {
  const { context, instance, target, guids } = override;
  if (field === 'componentId') {
    const guid =
      target.type === 'INSTANCE' && target.componentId ? nodeGuidForWrite(context, target.componentId) : undefined;
    return guid && guids.length ? { ...lookOfSwapped(override), overriddenSymbolID: guid } : undefined;
  }
  const [, binding] = /^boundVariables\/(.+)$/.exec(field) ?? [];
  if (binding) {
    const paint = paintOfBinding(binding);
    // The component that the instance shows now may lack the paint. No paints at all would be a choice of its own.
    if (paint) return target[paint.list][paint.index] && paintFields(override, paint.list === 'fills');
    const entry = overrideBindingEntry(context, binding, target, instance);
    return entry && { parameterConsumptionMap: { entries: [entry] } };
  }
  if (field === 'boundVariables') return allBindings(override);
  const styleField = styleFieldOf(field);
  // Somebody who gave the layer another value has taken it out of the shared style.
  const hasOtherStyle = styleField && target[styleField] !== modelOf(override)?.[styleField];
  const said = [field, ...(hasOtherStyle ? [styleField] : []), ...(field === 'strokes' ? strokeShape(override) : [])];
  const fields = said.flatMap((each) =>
    overrideFieldsFor(each).map((figField) => overrideFieldsOfKind(override, figField, each)),
  );
  return fields.length ? Object.assign({}, ...fields) : undefined;
}

/** What strokes are besides their paints, as far as the component's are otherwise. Files say it once for all strokes. */
function strokeShape(override: Override): readonly string[] {
  const [own] = override.target.strokes;
  const [followed] = modelOf(override)?.strokes ?? [];
  if (!own) return [];
  return strokeShapeFields
    .filter(([part]) => !followed || !isDeepEqual(own[part], followed[part]))
    .map(([, field]) => field);
}

/** All that a layer follows, or no longer does, where the instance keeps it as a whole. */
function allBindings(override: Override): Fig.NodeChange | undefined {
  const { holder, target } = override;
  const kept = overridesOf(holder.instanceOverrides, holder.id, target.id) ?? new Map();
  if ([...kept.keys()].some((field) => field.startsWith('boundVariables/'))) return undefined;
  const bound = new Set([target, modelOf(override)].flatMap((node) => Object.keys(node?.boundVariables ?? {})));
  const records = [...bound].map((field) => overriddenFields(override, `boundVariables/${field}`) ?? {});
  const entries = records.flatMap(({ parameterConsumptionMap }) => parameterConsumptionMap?.entries ?? []);
  return Object.assign({}, ...records, entries.length > 0 && { parameterConsumptionMap: { entries } });
}

/** The layer that this one follows. */
function modelOf({ context, holder, target }: Override): DesignNode | undefined {
  return context.graph.getNode(sourceComponentOf(holder, target) ?? '');
}

/**
 * Here an instance that shows another component looks like that. In files it keeps what the instance in its place in the component has of its own, so
 * the swap has to say where it differs.
 */
function lookOfSwapped(override: Override, among: readonly NodeField[] = INSTANCE_SYNC_FIELDS): Fig.NodeChange {
  const { target, context } = override;
  const model = modelOf(override);
  const shown = model && findMainComponent(context.graph, model);
  if (!shown || model.type !== 'INSTANCE') return {};
  const fields = among.filter(
    (field) => !isDeepEqual(model[field], shown[field]) && !isDeepEqual(model[field], target[field]),
  );
  return Object.assign({}, ...fields.map((field) => overriddenFields(override, field)));
}

/** What the instance in its place has got since the file told of the swap. */
function lookSinceSwap(override: Override): Fig.NodeChange | undefined {
  const edited = modelOf(override)?.source.editedFields ?? [];
  const look = lookOfSwapped(
    override,
    INSTANCE_SYNC_FIELDS.filter((field) => edited.includes(field)),
  );
  return Object.keys(look).length ? look : undefined;
}

function paintFields({ context, target, fieldsOf }: Override, isFill: boolean): Fig.NodeChange {
  return isFill
    ? { fillPaints: fieldsOf(target).fillPaints ?? [] }
    : { strokePaints: strokePaintsWithBindings(context, resolveNodeForWrite(context, target)) };
}

/** How an overridden field is written depends on its kind; all values are the target's present ones, but for the text that was stored. */
function overrideFieldsOfKind(override: Override, figField: OverrideField, field: string): Fig.NodeChange {
  const { context, instance, target, value, fieldsOf } = override;
  const { kind, absent }: OverrideProperty = FIG_OVERRIDE_PROPERTIES[figField];
  const node = resolveNodeForWrite(context, target);
  const own: unknown = node[field as keyof DesignNode]; // the table names only fields of nodes
  switch (kind) {
    case 'node': {
      const written = fieldsOf(target)[figField] ?? absent;
      return written === undefined ? {} : { [figField]: written };
    }
    case 'scalar':
      return { [figField]: own };
    case 'visible':
      return { visible: node.visible };
    case 'text': {
      const characters = field === 'text' && typeof value === 'string' ? value : node.text;
      return { textData: { ...fieldsOf(target).textData, characters } };
    }
    case 'text-style':
      return { styleIdForText: styleReferenceOrNone(context, node.textStyleId) };
    case 'paint':
      return paintFields(override, figField === 'fillPaints');
    case 'size': {
      const scale = uniformScaleOf(instance);
      return { size: { x: node.width / scale, y: node.height / scale } };
    }
    case 'layout-distance':
      return typeof own === 'number' ? { [figField]: own / uniformScaleOf(instance) } : {};
    case 'arrangement':
      return {
        stackMode: fieldsOf(target).stackMode ?? 'NONE',
        // Without a word about it, a row or column in a file is as long as what it holds.
        ...(isRowOrColumn(node) && {
          stackPrimarySizing: stackSizing(context, node, 'stackPrimarySizing', node.primaryAxisSizing),
        }),
      };
    case 'metadata':
      return {};
    case 'layout-mode':
      return figField === 'stackPrimarySizing' || figField === 'stackCounterSizing'
        ? { [figField]: stackSizing(context, node, figField, own) }
        : { [figField]: own };
  }
}

function stackSizing(
  { graph }: FigWriteContext,
  node: DesignNode,
  figField: 'stackPrimarySizing' | 'stackCounterSizing',
  own: unknown,
): Fig.StackSize {
  const isAcross = (node.layoutMode === 'HORIZONTAL') === (figField === 'stackPrimarySizing');
  const axis: LayoutAxis = isAcross ? 'HORIZONTAL' : 'VERTICAL';
  const isFilled = isRowOrColumn(node) && getSizingMode(graph, node, axis) === 'FILL';
  return own === 'HUG' && !isFilled ? 'RESIZE_TO_FIT_WITH_IMPLICIT_SIZE' : 'FIXED';
}

/** One record for each layer: the kept ones in their order with what was added to them, then the new ones. */
function mergeOverrideRecords(kept: readonly Fig.NodeChange[], added: readonly Fig.NodeChange[]): Fig.NodeChange[] {
  const records = [...kept];
  const keyOf = ({ guidPath }: Fig.NodeChange) => guidPath?.guids && guidPathKey(guidPath.guids);
  const places = new Map(records.map((record, k) => [keyOf(record), k]));
  for (const record of added) {
    const key = keyOf(record);
    const place = key === undefined ? undefined : places.get(key);
    if (place === undefined) places.set(key, records.push(record) - 1);
    else records[place] = { ...records[place], ...record, ...mergeConsumptionMaps(records[place], record) };
  }
  return records;
}
