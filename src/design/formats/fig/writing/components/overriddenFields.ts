import { isDeepEqual } from '#basics';
import {
  bindingName,
  boundFieldOf,
  type DesignNode,
  getSizingMode,
  isRowOrColumn,
  type LayoutAxis,
  namesBindings,
  overridesOf,
  paintOfBinding,
  strokeShapeFields,
  styleFieldOf,
} from '#design/scene';
import {
  FIG_OVERRIDE_PROPERTIES,
  type OverrideField,
  type OverrideProperty,
  overrideFieldsFor,
} from '../../components/overrideProperties';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { sourceComponentOf } from '../identity/instanceAddresses';
import { nodeGuidForWrite } from '../identity/nodeGuids';
import { styleReferenceOrNone } from '../identity/styleReferences';
import { strokePaintsWithBindings } from '../look/figPaints';
import { resolveNodeForWrite } from '../resolveNodeForWrite';
import { overrideBindingEntry } from '../variables/bindingRecords';
import { uniformScaleOf } from './overrideNodeFields';
import { isPlaceField, placeOf } from './ownPlace';

/** A layer of an instance that gets an override. */
export interface OverriddenLayer {
  readonly context: FigWriteContext;
  readonly instance: DesignNode;
  /** The instance that remembers it: the one above, or one nested in it. */
  readonly holder: DesignNode;
  readonly target: DesignNode;
  /** What the instance has stored for the field. Absent for what it doesn't keep, and the file would show otherwise. */
  readonly value?: unknown;
  readonly guids: readonly Fig.GUID[];
  /** Its override so far. */
  readonly override: Fig.NodeChange;
  /** The target's record, each worked out once. */
  readonly fieldsOf: (target: DesignNode) => Fig.NodeChange;
}

/** How an override gives a layer a field of its own. Nothing where files have no way to. */
export function overriddenFields(layer: OverriddenLayer, field: string): Fig.NodeChange | undefined {
  const { context, instance, target, guids } = layer;
  if (field === 'componentId') {
    const guid =
      target.type === 'INSTANCE' && target.componentId ? nodeGuidForWrite(context, target.componentId) : undefined;
    return guid && guids.length ? { overriddenSymbolID: guid } : undefined;
  }
  const binding = boundFieldOf(field);
  if (binding) {
    const paint = paintOfBinding(binding);
    // The component that the instance shows now may lack the paint. No paints at all would be a choice of its own.
    if (paint) return target[paint.list][paint.index] && paintFields(layer, paint.list === 'fills');
    const entry = overrideBindingEntry(context, binding, target, instance);
    return entry && { parameterConsumptionMap: { entries: [entry] } };
  }
  if (field === 'boundVariables') return allBindings(layer);
  if (isPlaceField(field)) return placeOf(target, field);
  const styleField = styleFieldOf(field);
  // Somebody who gave the layer another value has taken it out of the shared style.
  const hasOtherStyle = styleField && target[styleField] !== modelOf(layer)?.[styleField];
  const fieldsToSay = [
    field,
    ...(hasOtherStyle ? [styleField] : []),
    ...(field === 'strokes' ? strokeShape(layer) : []),
  ];
  const fields = fieldsToSay.flatMap((each) =>
    overrideFieldsFor(each).map((figField) => overrideFieldsOfKind(layer, figField, each)),
  );
  return fields.length ? Object.assign({}, ...fields) : undefined;
}

/** What strokes are besides their paints, as far as the component or the instance had it otherwise. Files have it once for all strokes. */
function strokeShape(layer: OverriddenLayer): readonly string[] {
  const [own] = layer.target.strokes;
  const [followed] = modelOf(layer)?.strokes ?? [];
  if (!own) return [];
  const isOverridden = (field: string) => overrideFieldsFor(field).some((figField) => figField in layer.override);
  return strokeShapeFields
    .filter(([part, field]) => !followed || !isDeepEqual(own[part], followed[part]) || isOverridden(field))
    .map(([, field]) => field);
}

/** All that a layer follows, or no longer does, where the instance keeps it as a whole. */
function allBindings(layer: OverriddenLayer): Fig.NodeChange | undefined {
  const { holder, target } = layer;
  const kept = overridesOf(holder.instanceOverrides, holder.id, target.id) ?? new Map();
  if (namesBindings(kept.keys())) return undefined;
  const bound = new Set([target, modelOf(layer)].flatMap((node) => Object.keys(node?.boundVariables ?? {})));
  const records = [...bound].map((field) => overriddenFields(layer, bindingName(field)) ?? {});
  const entries = records.flatMap(({ parameterConsumptionMap }) => parameterConsumptionMap?.entries ?? []);
  return Object.assign({}, ...records, entries.length > 0 && { parameterConsumptionMap: { entries } });
}

/** The layer that this one follows. */
function modelOf({ context, holder, target }: OverriddenLayer): DesignNode | undefined {
  return context.graph.getNode(sourceComponentOf(holder, target) ?? '');
}

function paintFields({ context, target, fieldsOf }: OverriddenLayer, isFill: boolean): Fig.NodeChange {
  return isFill
    ? { fillPaints: fieldsOf(target).fillPaints ?? [] }
    : { strokePaints: strokePaintsWithBindings(context, resolveNodeForWrite(context, target)) };
}

/** How an overridden field is written depends on its kind; all values are the target's present ones, but for the text that was stored. */
function overrideFieldsOfKind(layer: OverriddenLayer, figField: OverrideField, field: string): Fig.NodeChange {
  const { context, instance, target, value, fieldsOf } = layer;
  const { kind, absent }: OverrideProperty = FIG_OVERRIDE_PROPERTIES[figField];
  const node = resolveNodeForWrite(context, target);
  const own: unknown = node[field as keyof DesignNode]; // the table names only fields of nodes
  switch (kind) {
    case 'node': {
      const written = fieldsOf(target)[figField] ?? absent;
      return written === undefined ? {} : { [figField]: written };
    }
    case 'text': {
      const { characters: _text, ...looks } = fieldsOf(target).textData ?? {};
      // The text goes on following the component where only its letters would look otherwise.
      if (value === undefined && field !== 'text') return { textData: looks };
      return { textData: { ...looks, characters: field === 'text' && typeof value === 'string' ? value : node.text } };
    }
    case 'text-style':
      return { styleIdForText: styleReferenceOrNone(context, node.textStyleId) };
    case 'paint':
      return paintFields(layer, figField === 'fillPaints');
    case 'size': {
      const scale = uniformScaleOf(instance);
      return { size: { x: node.width / scale, y: node.height / scale } };
    }
    case 'layout-distance':
      return typeof own === 'number' ? { [figField]: own / uniformScaleOf(instance) } : {};
    case 'arrangement':
      return {
        stackMode: fieldsOf(target).stackMode ?? 'NONE',
        // Without this field, a row or column in a file is as long as what it holds.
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
