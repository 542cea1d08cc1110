import { isDeepEqual } from '#basics';
import {
  type ComponentPropertyReference,
  type DesignNode,
  findMainComponent,
  instancesAround,
  isSlotAssigned,
  layersBelow,
  NodeMetadataKeys,
} from '#design/scene';
import {
  FIG_OVERRIDE_PROPERTIES,
  type OverrideProperty,
  overrideClaimCounts,
  overrideFieldsFor,
} from '../../components/overrideProperties';
import { guidToString } from '../../identifiers/figGuid';
import { readRecordMetadata } from '../../reading/readRecordMetadata';
import { typedText } from '../../reading/text/laidOutText';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import {
  guidPathKey,
  instanceGuidPath,
  originNodeOf,
  overrideTargetGuid,
  sourceComponentOf,
} from '../identity/instanceAddresses';
import { isForSlot } from '../source/isForSlot';
import { keptFontFields } from '../source/keptFontFields';
import { staleFigFields } from '../source/keptRawFields';
import { uniformScaleOf } from './overrideNodeFields';

/** What the file's own record of an instance says of the layers in it. Each word holds until somebody changes what it speaks of. */
export class KeptOverrides {
  readonly #context: FigWriteContext;
  readonly #instance: DesignNode;
  readonly #said: ReadonlyMap<string, Fig.NodeChange>;
  /** The layers of which it speaks, as far as they were met. */
  readonly #targets = new Map<string, DesignNode>();
  /** The changes that the instance still has, by layer. */
  readonly #holding = new Map<DesignNode, Set<string>>();

  constructor(context: FigWriteContext, instance: DesignNode, said: readonly Fig.NodeChange[]) {
    this.#context = context;
    this.#instance = instance;
    this.#said = new Map(said.map((override) => [keyOf(override.guidPath?.guids), override]));
  }

  /** Whether a change that the instance has made needn't be written anew. */
  says(guids: readonly Fig.GUID[], target: DesignNode, field: string): boolean {
    // Files know by the way to a layer which one it follows.
    if (field === 'sourceComponentId') return true;
    const key = this.#said.size ? keyOf(guids) : '';
    const said = this.#said.get(key);
    if (said) {
      this.#targets.set(key, target);
      // Parts of it hold also in what is written anew.
      this.#context.remembered.overrides.set(target.id, said);
    }
    if (!this.#isAsRead(target) || isEdited(target, field)) return false;
    if (!said || !this.#speaksOf(said, target, field)) return this.#isChosen(target, field);
    const holding = this.#holding.get(target) ?? new Set();
    this.#holding.set(target, holding.add(field));
    return true;
  }

  /** Whether the file's record of a layer chooses for each of these properties. */
  chooses(guids: readonly Fig.GUID[], assignments: readonly Fig.ComponentPropAssignment[]): boolean {
    const said = this.#said.get(keyOf(guids))?.componentPropAssignments ?? [];
    return assignments.every(({ defID }) => said.some((each) => isDeepEqual(each.defID, defID)));
  }

  /** The layers of which it says what only the studio knows, with the ways to them. That is said as a whole, also what follows the component. */
  withMetadata(): ReadonlyMap<DesignNode, readonly Fig.GUID[]> {
    const described = [...this.#said].filter(([, said]) => readRecordMetadata(said, NodeMetadataKeys.overriddenFields));
    if (described.some(([key]) => !this.#targets.has(key))) this.#findTargets();
    return new Map(
      described.flatMap(([key, { guidPath }]) => {
        const target = this.#targets.get(key);
        return target && guidPath?.guids ? [[target, guidPath.guids]] : [];
      }),
    );
  }

  /** What still holds, once all changes were asked for. `changed` are the layers about which something is said anew. */
  records(changed: ReadonlyMap<DesignNode, unknown>): readonly Fig.NodeChange[] {
    if (!this.#said.size) return [];
    const targets = this.#targets;
    if (targets.size < this.#said.size) this.#findTargets();
    return [...this.#said].flatMap(([key, said]) => {
      const target = targets.get(key);
      if (!target) return this.#isForAnotherComponent(said) ? [said] : [];
      const { guidPath, ...fields } = said;
      const entries = Object.entries(fields).filter(([field, value]) => this.#holds(target, field, value));
      const held: Fig.NodeChange = Object.fromEntries(entries);
      // Old files say with the characters how they were set.
      if (held.textData && staleFigFields(target.source.editedFields).has('derivedTextData'))
        held.textData = typedText(held.textData);
      // What the studio has added itself is said as a whole.
      if (changed.has(target) && readRecordMetadata(held, NodeMetadataKeys.overriddenFields)) delete held.pluginData;
      return Object.keys(held).length && guidPath ? [{ guidPath, ...held }] : [];
    });
  }

  /** A layer that was made since, as after a swap, isn't the one of which the file speaks. */
  #isAsRead(target: DesignNode): boolean {
    return target === this.#instance || target.source.fig.layout !== null;
  }

  /** Properties of the component around a layer say whether it shows, and which component it shows in the size of its place. */
  #isChosen(target: DesignNode, field: string): boolean {
    const [holder] = instancesAround(this.#context.graph, target);
    const chosen = (way: ComponentPropertyReference['field']) =>
      target.componentPropertyReferences
        .filter((reference) => reference.field === way)
        .map(({ propertyId }) => propertyId)
        .filter((id) => this.#context.componentPropertyDefinitionsById.has(id))
        .map((id) => holder?.componentPropertyAssignments[id]);
    if (field === 'visible') return chosen('VISIBLE').includes(String(target.visible));
    if (field !== 'componentId' && field !== 'width' && field !== 'height') return false;
    return chosen('INSTANCE_SWAP').some((id) => id !== undefined && id === target.componentId);
  }

  #speaksOf(said: Fig.NodeChange, target: DesignNode, field: string): boolean {
    const [, list] = /^boundVariables\/(fills|strokes)\//.exec(field) ?? [];
    if (list) return !isEdited(target, 'boundVariables') && this.#speaksOf(said, target, list);
    if (field.startsWith('boundVariables')) return !isEdited(target, 'boundVariables');
    if (field === 'width' || field === 'height') return this.#saysSize(said, target);
    switch (field) {
      case 'componentId':
        // Where the component was deleted, another one stands in that no file has named yet.
        return said.overriddenSymbolID !== undefined && !this.#showsNewComponent(target) && !this.#isForFrame(target);
      case 'componentPropertyAssignments':
        return said.componentPropAssignments !== undefined && !said.componentPropAssignments.some(isForSlot);
      case 'lineHeight':
      case 'letterSpacing':
        return field in said || ('fontSize' in said && this.#followsFontSize(target, field));
      default:
        return overrideFieldsFor(field).some((figField) => figField in said);
    }
  }

  #showsNewComponent({ componentId }: DesignNode): boolean {
    return this.#context.graph.getNode(componentId ?? '')?.source.id === null;
  }

  /** The component was chosen for an instance that is a frame by now, which has to be said beside it. */
  #isForFrame(target: DesignNode): boolean {
    const { graph } = this.#context;
    const [holder] = instancesAround(graph, target);
    return holder !== undefined && graph.getNode(sourceComponentOf(holder, target) ?? '')?.type === 'FRAME';
  }

  /** The component's text has them as parts of the font size, unless it is written with pixels by now. */
  #followsFontSize(target: DesignNode, field: string): boolean {
    const { graph } = this.#context;
    const seen = new Set<DesignNode>();
    let text: DesignNode | undefined = target;
    while (text && !seen.has(text)) {
      if (isEdited(text, field) || isEdited(text, 'fontSize')) return false;
      seen.add(text);
      const [holder] = instancesAround(graph, text);
      if (!holder) return field in keptFontFields(text);
      text = graph.getNode(sourceComponentOf(holder, text) ?? '');
    }
    return true;
  }

  #holds(target: DesignNode, figField: string, value: unknown): boolean {
    const holding = this.#holding.get(target);
    if (figField === 'overriddenSymbolID') return holding?.has('componentId') ?? false;
    if (figField === 'componentPropAssignments') return holding?.has('componentPropertyAssignments') ?? false;
    if (figField === 'parameterConsumptionMap' || figField === 'variableConsumptionMap')
      return this.#isAsRead(target) && !isEdited(target, 'boundVariables');
    const property = overrideProperties[figField];
    if (!property) return !staleFigFields(target.source.editedFields).has(figField);
    if (property.kind === 'metadata') return true;
    return property.scene.some((field) => holding?.has(field)) || !overrideClaimCounts(property, value, target);
  }

  /** Auto layout gives sizes too, which is no edit. Who is swapped keeps the size of its place, and the instance's own stands in its record. */
  #saysSize({ size, overriddenSymbolID }: Fig.NodeChange, target: DesignNode): boolean {
    if (!size) return overriddenSymbolID !== undefined;
    const isOwn = target === this.#instance;
    const { x, y } = (isOwn && target.source.fig.rawSize) || size;
    const scale = isOwn ? 1 : uniformScaleOf(this.#instance);
    return Math.hypot(x * scale - target.width, y * scale - target.height) < 0.001;
  }

  #findTargets(): void {
    const { graph } = this.#context;
    const guidOf = overrideTargetGuid(this.#context);
    const visit = (node: DesignNode) => {
      const guids = instanceGuidPath(graph, this.#instance, node, guidOf);
      if (guids) this.#targets.set(keyOf(guids), node);
      if (node === this.#instance || !isSlotAssigned(graph, node))
        for (const child of graph.getChildren(node.id)) visit(child);
    };
    visit(this.#instance);
  }

  /**
   * Files remember what was changed in a component that an instance no longer shows, for when it does again. Where a component has itself changed what
   * it holds, these words would only be missed in the next reading.
   */
  #isForAnotherComponent({ guidPath: { guids = [] } = {} }: Fig.NodeChange): boolean {
    const isThere = guids.every((guid) => this.#isThere(guidToString(guid)));
    return guids.length > 0 && isThere && this.#isSwapped(this.#nearestTarget(guids));
  }

  /** The last layer on a way that is still there. */
  #nearestTarget(guids: readonly Fig.GUID[]): DesignNode {
    for (let length = guids.length - 1; length > 0; length--) {
      const target = this.#targets.get(keyOf(guids.slice(0, length)));
      if (target) return target;
    }
    return this.#instance;
  }

  #isSwapped(node: DesignNode): boolean {
    if (node === this.#instance) return !isEdited(node, 'componentId');
    const { graph } = this.#context;
    const origin = graph.getNode(originNodeOf(graph, node.id) ?? '');
    return node.type === 'INSTANCE' && findMainComponent(graph, node) !== (origin && findMainComponent(graph, origin));
  }

  #isThere(id: string): boolean {
    const { graph, remembered } = this.#context;
    // What has come into an instance's slot is no layer of a component any more.
    remembered.recordIds ??= new Set(
      layersBelow(graph, graph.rootId).flatMap(({ source, overrideKey }) =>
        [source.id ?? [], overrideKey ?? []].flat(),
      ),
    );
    return remembered.recordIds.has(id);
  }
}

const overrideProperties: Readonly<Record<string, OverrideProperty | undefined>> = FIG_OVERRIDE_PROPERTIES;

function keyOf(guids: readonly Fig.GUID[] = []): string {
  return guidPathKey(guids);
}

function isEdited({ source }: DesignNode, field: string): boolean {
  return source.editedFields.includes(field);
}
