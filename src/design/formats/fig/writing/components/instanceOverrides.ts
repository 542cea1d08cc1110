import {
  type DesignNode,
  findMainComponent,
  forEachOverride,
  getSizingMode,
  INSTANCE_SYNC_FIELDS,
  isDeepEqual,
  isRowOrColumn,
  isSlotAssigned,
  type LayoutAxis,
  scaleNodeFields,
} from '#design/scene';
import {
  FIG_OVERRIDE_PROPERTIES,
  type OverrideField,
  type OverrideProperty,
  overrideFieldsFor,
} from '../../components/overrideProperties';
import { mergeConsumptionMaps } from '../../reading/variableBindings';
import { definedFields } from '../../records/recordFields';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import {
  guidPathKey,
  instanceGuidPath,
  isCopyOfOrphaned,
  overrideTargetGuid,
  sourceComponentOf,
} from '../identity/instanceAddresses';
import { nodeGuidForWrite } from '../identity/nodeGuids';
import { styleReferenceOrNone } from '../identity/styleReferences';
import { serializeLayoutProps } from '../layout/serializeLayoutProps';
import { fillPaintsWithBindings, strokePaintsWithBindings } from '../look/figPaints';
import { writeStrokeBase } from '../look/strokeBase';
import { writeShapeFields } from '../look/writeShapeFields';
import { resolveNodeForWrite } from '../resolveNodeForWrite';
import { overrideBindingEntry } from '../variables/bindingRecords';
import { writePluginData } from '../writePluginData';
import type { WriteTree } from './slotContent';
import { writeAssignments } from './writeAssignments';

/** What an instance, and those nested in it, changed about the layers that they show. */
export function collectInstanceOverrides(
  context: FigWriteContext,
  instance: DesignNode,
  writeTree: WriteTree,
): readonly Fig.NodeChange[] {
  const { graph } = context;
  const fieldsOf = createNodeFields(context, instance);
  const guidOf = overrideTargetGuid(context);
  const records: Fig.NodeChange[] = [];
  const collect = (holder: DesignNode) =>
    forEachOverride(holder.instanceOverrides, (targetId, field, value) => {
      const target = targetId ? graph.getNode(targetId) : holder;
      // The record itself says what those around it changed about the instance.
      if (holder !== instance && target === instance) return;
      const guids = target && instanceGuidPath(graph, instance, target, guidOf);
      const override = guids && { context, instance, holder, target, value, guids, fieldsOf };
      const fields = override && overriddenFields(override, field);
      if (fields) records.push({ guidPath: { guids: [...guids] }, ...fields });
    });
  const choose = (nested: DesignNode) => {
    if (isCopyOfOrphaned(graph, nested)) return;
    const componentPropAssignments = writeAssignments(context, nested, writeTree);
    const guids = componentPropAssignments.length ? instanceGuidPath(graph, instance, nested, guidOf) : undefined;
    if (guids) records.push({ guidPath: { guids: [...guids] }, componentPropAssignments });
  };
  const visit = (node: DesignNode) => {
    if (node.type === 'INSTANCE' && node !== instance) choose(node);
    if (node.type === 'INSTANCE') collect(node);
    // What lies in its slots is written with them.
    if (node === instance || !isSlotAssigned(graph, node)) for (const child of graph.getChildren(node.id)) visit(child);
  };
  // Those around it that have lost their components are frames in the file, where they can't say anything about its layers.
  for (let holder = graph.parentOf(instance); holder; holder = graph.parentOf(holder))
    if (holder.type === 'INSTANCE') collect(holder);
  visit(instance);
  return records;
}

export function uniformScaleOf({ componentScale }: Pick<DesignNode, 'componentScale'>): number {
  if (Number.isFinite(componentScale) && componentScale > 0) return componentScale;
  throw new Error('Invalid instance uniform scale');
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

/** Files keep what lies in an instance at the size that it has in its component. */
function createNodeFields(context: FigWriteContext, instance: DesignNode): Override['fieldsOf'] {
  const known = new Map<DesignNode, Fig.NodeChange>();
  return (target) => {
    const scale = uniformScaleOf(instance);
    const node = resolveNodeForWrite(context, target);
    const fields =
      known.get(target) ??
      writeOverrideNodeFields(
        context,
        scale === 1
          ? node
          : { ...node, ...definedFields<Partial<DesignNode>>(scaleNodeFields(node, 1 / scale, false)) },
      );
    known.set(target, fields);
    return fields;
  };
}

/** All about a layer that an instance can change. */
function writeOverrideNodeFields(context: FigWriteContext, node: DesignNode): Fig.NodeChange {
  const { fontDigestMap: _digests, ...withoutTextLayout } = context;
  return {
    ...(node.blendMode !== 'PASS_THROUGH' && { blendMode: node.blendMode }),
    ...(node.locked && { locked: true }),
    ...writeStrokeBase(node),
    ...writeShapeFields(withoutTextLayout, node),
    ...serializeLayoutProps(context.graph, node),
  };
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
    if (/^(?:fills|strokes)\/\d+\/color$/.test(binding)) return paintFields(override, binding.startsWith('fills'));
    const entry = overrideBindingEntry(context, binding, target, instance);
    return entry && { parameterConsumptionMap: { entries: [entry] } };
  }
  const fields = Object.assign(
    {},
    ...overrideFieldsFor(field).map((figField) => overrideFieldsOfKind(override, figField, field)),
  );
  return Object.keys(fields).length ? fields : undefined;
}

/**
 * Here an instance that shows another component looks like that. In files it keeps what the instance in its place in the component has of its own, so
 * the swap has to say where it differs.
 */
function lookOfSwapped(override: Override): Fig.NodeChange {
  const { graph } = override.context;
  const { holder, target } = override;
  const model = graph.getNode(sourceComponentOf(holder, target) ?? '');
  const shown = model && findMainComponent(graph, model);
  if (!shown || model.type !== 'INSTANCE') return {};
  const fields = INSTANCE_SYNC_FIELDS.filter(
    (field) => !isDeepEqual(model[field], shown[field]) && !isDeepEqual(model[field], target[field]),
  );
  return Object.assign({}, ...fields.map((field) => overriddenFields(override, field)));
}

function paintFields({ context, target }: Override, isFill: boolean): Fig.NodeChange {
  const node = resolveNodeForWrite(context, target);
  return isFill
    ? { fillPaints: fillPaintsWithBindings(context, node) }
    : { strokePaints: strokePaintsWithBindings(context, node) };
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
      return { stackMode: fieldsOf(target).stackMode ?? 'NONE', pluginData: [], ...writePluginData(context, node) };
    case 'layout-mode':
      return { [figField]: layoutModeValue(context, node, figField, own) };
  }
}

function layoutModeValue({ graph }: FigWriteContext, node: DesignNode, figField: OverrideField, own: unknown): unknown {
  if (figField !== 'stackPrimarySizing' && figField !== 'stackCounterSizing') return own;
  const isAcross = (node.layoutMode === 'HORIZONTAL') === (figField === 'stackPrimarySizing');
  const axis: LayoutAxis = isAcross ? 'HORIZONTAL' : 'VERTICAL';
  const isFilled = isRowOrColumn(node) && getSizingMode(graph, node, axis) === 'FILL';
  return own === 'HUG' && !isFilled ? 'RESIZE_TO_FIT_WITH_IMPLICIT_SIZE' : 'FIXED';
}

/** One record for each layer: the kept ones in their order with what was added to them, then the new ones. */
export function mergeOverrideRecords(
  kept: readonly Fig.NodeChange[],
  added: readonly Fig.NodeChange[],
): Fig.NodeChange[] {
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
