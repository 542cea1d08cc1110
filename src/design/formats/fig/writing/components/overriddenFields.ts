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

/** A layer of an instance that the instance's record says something about. */
export interface Override {
  readonly context: FigWriteContext;
  readonly instance: DesignNode;
  /** The instance that remembers it: the one above, or one nested in it. */
  readonly holder: DesignNode;
  readonly target: DesignNode;
  /** What the instance has stored for the field. Absent for what it doesn't keep, and the file would show otherwise. */
  readonly value?: unknown;
  readonly guids: readonly Fig.GUID[];
  /** What the instance's record says of it so far. */
  readonly said: Fig.NodeChange;
  /** The target's record, each worked out once. */
  readonly fieldsOf: (target: DesignNode) => Fig.NodeChange;
}

/** How an instance says that a layer has a field of its own. Nothing where files have no way to. */
export function overriddenFields(override: Override, field: string): Fig.NodeChange | undefined {
  const { context, instance, target, guids } = override;
  if (field === 'componentId') {
    const guid =
      target.type === 'INSTANCE' && target.componentId ? nodeGuidForWrite(context, target.componentId) : undefined;
    return guid && guids.length ? { overriddenSymbolID: guid } : undefined;
  }
  const binding = boundFieldOf(field);
  if (binding) {
    const paint = paintOfBinding(binding);
    // The component that the instance shows now may lack the paint. No paints at all would be a choice of its own.
    if (paint) return target[paint.list][paint.index] && paintFields(override, paint.list === 'fills');
    const entry = overrideBindingEntry(context, binding, target, instance);
    return entry && { parameterConsumptionMap: { entries: [entry] } };
  }
  if (field === 'boundVariables') return allBindings(override);
  if (isPlaceField(field)) return placeOf(target, field);
  const styleField = styleFieldOf(field);
  // Somebody who gave the layer another value has taken it out of the shared style.
  const hasOtherStyle = styleField && target[styleField] !== modelOf(override)?.[styleField];
  const fieldsToSay = [
    field,
    ...(hasOtherStyle ? [styleField] : []),
    ...(field === 'strokes' ? strokeShape(override) : []),
  ];
  const fields = fieldsToSay.flatMap((each) =>
    overrideFieldsFor(each).map((figField) => overrideFieldsOfKind(override, figField, each)),
  );
  return fields.length ? Object.assign({}, ...fields) : undefined;
}

/** What strokes are besides their paints, as far as the component or the instance had said it otherwise. Files say it once for all strokes. */
function strokeShape(override: Override): readonly string[] {
  const [own] = override.target.strokes;
  const [followed] = modelOf(override)?.strokes ?? [];
  if (!own) return [];
  const isSaid = (field: string) => overrideFieldsFor(field).some((figField) => figField in override.said);
  return strokeShapeFields
    .filter(([part, field]) => !followed || !isDeepEqual(own[part], followed[part]) || isSaid(field))
    .map(([, field]) => field);
}

/** All that a layer follows, or no longer does, where the instance keeps it as a whole. */
function allBindings(override: Override): Fig.NodeChange | undefined {
  const { holder, target } = override;
  const kept = overridesOf(holder.instanceOverrides, holder.id, target.id) ?? new Map();
  if (namesBindings(kept.keys())) return undefined;
  const bound = new Set([target, modelOf(override)].flatMap((node) => Object.keys(node?.boundVariables ?? {})));
  const records = [...bound].map((field) => overriddenFields(override, bindingName(field)) ?? {});
  const entries = records.flatMap(({ parameterConsumptionMap }) => parameterConsumptionMap?.entries ?? []);
  return Object.assign({}, ...records, entries.length > 0 && { parameterConsumptionMap: { entries } });
}

/** The layer that this one follows. */
function modelOf({ context, holder, target }: Override): DesignNode | undefined {
  return context.graph.getNode(sourceComponentOf(holder, target) ?? '');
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
    case 'text': {
      const { characters: _words, ...looks } = fieldsOf(target).textData ?? {};
      // The words go on following the component where only its letters would look otherwise.
      if (value === undefined && field !== 'text') return { textData: looks };
      return { textData: { ...looks, characters: field === 'text' && typeof value === 'string' ? value : node.text } };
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
