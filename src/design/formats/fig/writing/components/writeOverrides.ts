import {
  type DesignNode,
  instancesAround,
  isSlotAssigned,
  NodeMetadataKeys,
  overridesOf,
  type SceneGraph,
} from '#design/scene';
import { readAssignedValue } from '../../components/propertyValues';
import { figFieldRows } from '../../fields/figFields';
import { readRecordMetadata } from '../../reading/readRecordMetadata';
import { typedText } from '../../reading/text/laidOutText';
import { mergeConsumptionMaps } from '../../reading/variableBindings';
import { pickFields } from '../../records/recordFields';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { guidPathKey, instanceGuidPath, overrideTargetGuid } from '../identity/instanceAddresses';
import { encodeKeptRawValue } from '../source/encodeKeptRawValue';
import { recordFieldsOf } from '../source/staleFields';
import { ShownLayers } from '../unfolding/ShownLayers';
import type { WrittenLayers } from '../unfolding/WrittenLayers';
import { type OverriddenLayer, overriddenFields } from './overriddenFields';
import { overriddenPluginData } from './overriddenPluginData';
import { createNodeFields } from './overrideNodeFields';
import { writeAssignments } from './writeAssignments';
import { writeLayout } from './writeLayout';
import type { WriteTree } from './writeSlotContent';
import { type ShownLayer, wrongOverrides } from './wrongOverrides';

/**
 * An instance's record with its overrides of the layers that it shows. The overrides that it came with stay as far as the file, once it is opened, shows
 * what the design does now. What is missing or wrong in them is written anew.
 */
export function withOverrides(
  context: FigWriteContext,
  layers: WrittenLayers,
  instance: DesignNode,
  record: Fig.NodeChange,
  writeTree: WriteTree,
): Fig.NodeChange {
  const { symbolData } = record;
  if (!symbolData) return record;
  const overrides = new InstanceOverrides(context, instance, writeTree);
  const withOverridesSoFar = () => {
    const symbolOverrides = overrides.records();
    return symbolOverrides.length ? { ...record, symbolData: { ...symbolData, symbolOverrides } } : record;
  };
  overrides.fillSlots();
  let withOwnText: ReadonlySet<DesignNode> = new Set();
  // Each reading can show layers that the last one didn't.
  for (let reading = 0; reading < mostReadings; reading++) {
    const unfolded = layers.unfold(instance, withOverridesSoFar());
    for (const { path } of unfolded.unresolved) overrides.forget(path.join('/'));
    const shown = new ShownLayers(context, layers, instance, unfolded);
    withOwnText = new Set([...shown.overriddenLayers(overridesText), ...shown.layersWithChosenText()]);
    if (!overrides.correct(shown)) break;
  }
  for (const field of overrides.lostFields()) context.onLost?.(field);
  return { ...withOverridesSoFar(), derivedSymbolData: writeLayout(context, instance, withOwnText) };
}

const mostReadings = 8;

class InstanceOverrides {
  readonly #context: FigWriteContext;
  readonly #instance: DesignNode;
  readonly #writeTree: WriteTree;
  readonly #fieldsOf: (target: DesignNode) => Fig.NodeChange;
  /** As its file had them: one layer can have several. */
  readonly #before: readonly Fig.NodeChange[];
  /** The override of each layer, by the path to it. */
  readonly #records = new Map<string, Fig.NodeChange>();
  /** The fields of these records that were written by now. */
  readonly #written = new Map<string, Set<string>>();
  /** What the last reading found wrong, as "instance/layer: field": nobody has seen yet whether it came right. */
  #doubtful: string[] = [];

  constructor(context: FigWriteContext, instance: DesignNode, writeTree: WriteTree) {
    this.#context = context;
    this.#instance = instance;
    this.#writeTree = writeTree;
    this.#fieldsOf = createNodeFields(context, instance);
    const { symbolOverrides } = instance.source.fig;
    const held = encodeKeptRawValue(context, symbolOverrides as readonly Fig.NodeChange[]); // kept as they were read
    this.#before = held.map(withoutSlotContents);
    for (const override of this.#before)
      this.#records.set(keyOf(override), { ...this.#records.get(keyOf(override)), ...override });
  }

  records(): Fig.NodeChange[] {
    const left = new Map(this.#records);
    const held = this.#before.flatMap((override) => {
      const key = keyOf(override);
      const record = this.#written.has(key) ? left.get(key) : this.#records.has(key) && override;
      left.delete(key);
      return record || [];
    });
    return [...held, ...left.values()].filter((record) => Object.keys(record).length > 1);
  }

  forget(key: string): void {
    this.#records.delete(key);
  }

  /** What lies in the slots of nested instances is always written, for it has records of its own. */
  fillSlots(): void {
    const { graph } = this.#context;
    const visit = (node: DesignNode) => {
      if (node !== this.#instance && node.type === 'INSTANCE' && holdsSlotContent(graph, node)) this.#choose(node);
      if (node === this.#instance || !isSlotAssigned(graph, node))
        for (const child of graph.getChildren(node.id)) visit(child);
    };
    visit(this.#instance);
  }

  /** What stayed wrong although it was written anew. */
  lostFields(): readonly string[] {
    return this.#doubtful;
  }

  /** Overrides what the file would show or keep otherwise of each layer. False when that is nothing. */
  correct(shown: ShownLayers): boolean {
    this.#doubtful = [];
    const keys = new Map<DesignNode, string>();
    for (const [key, override] of this.#records) {
      const target = shown.targetOf(override);
      if (!target || keys.has(target)) continue;
      keys.set(target, key);
      // Parts of it hold also in what is written anew.
      if (!this.#written.has(key)) this.#context.remembered.overrides.set(target.id, override);
    }
    const changed = shown.changedFields(this.#instance);
    let isCorrected = false;
    for (const [occurrence, target] of shown.pairs) {
      const key = keys.get(target) ?? this.#keyOf(target);
      if (key === undefined) continue;
      const layer = {
        instance: this.#instance,
        target,
        shown,
        occurrence,
        changed: changed.get(target) ?? none,
        kept: this.#keptFields(target),
        override: this.#records.get(key) ?? {},
        written: this.#written.get(key) ?? none,
        fieldsOf: this.#fieldsOf,
      };
      if (this.#correctLayer(key, layer)) isCorrected = true;
    }
    return isCorrected;
  }

  #keyOf(target: DesignNode): string | undefined {
    const guids = instanceGuidPath(this.#context.graph, this.#instance, target, overrideTargetGuid(this.#context));
    return guids && guidPathKey(guids);
  }

  #correctLayer(key: string, layer: ShownLayer): boolean {
    const { fields, surplus, hasOtherChoices } = wrongOverrides(this.#context, layer);
    const place = `${this.#instance.name}/${layer.target.name}`;
    this.#doubtful.push(
      ...[...fields, ...(hasOtherChoices ? ['componentPropertyAssignments'] : [])].map((field) => `${place}: ${field}`),
    );
    const wrong = [...fields].filter((field) => this.#notesOnce(key, field));
    const left = surplus.filter((field) => this.#notesOnce(key, `-${field}`));
    const choosesAnew = hasOtherChoices && this.#notesOnce(key, 'choices');
    if (!wrong.length && !left.length && !choosesAnew) return false;
    if (choosesAnew) this.#choose(layer.target, key);
    this.#rewrite(key, layer, wrong, left);
    return true;
  }

  /** Each thing is written anew once: what comes out otherwise again, files can't say. */
  #notesOnce(key: string, name: string): boolean {
    const noted = this.#written.get(key) ?? new Set();
    this.#written.set(key, noted);
    if (noted.has(name)) return false;
    noted.add(name);
    return true;
  }

  #rewrite(key: string, { target, kept }: ShownLayer, fields: readonly string[], left: readonly string[]): void {
    const context = this.#context;
    const instance = this.#instance;
    const guids =
      this.#records.get(key)?.guidPath?.guids ??
      instanceGuidPath(context.graph, instance, target, overrideTargetGuid(context));
    if (!guids) return;
    const { pluginData, ...before } = this.#records.get(key) ?? {};
    const held: Fig.NodeChange = Object.fromEntries(Object.entries(before).filter(([field]) => !left.includes(field)));
    const [holder = instance] = instancesAround(context.graph, target);
    if (fields.some(isOfText)) {
      // Its letters stand elsewhere by now.
      delete held.derivedTextData;
      if (held.textData) held.textData = typedText(held.textData);
    }
    let override: Fig.NodeChange = { guidPath: { guids: [...guids] }, ...held };
    for (const field of fields) {
      const layer: OverriddenLayer = {
        context,
        instance,
        holder,
        target,
        guids,
        override,
        fieldsOf: this.#fieldsOf,
        ...(kept.has(field) && { value: kept.get(field) }),
      };
      const added = overriddenFields(layer, field) ?? {};
      // The text itself stays where only the look of its letters is overridden.
      const textData = added.textData && { ...pickFields(override.textData ?? {}, ['characters']), ...added.textData };
      override = { ...override, ...added, ...mergeConsumptionMaps(override, added), ...(textData && { textData }) };
      for (const name of Object.keys(added)) this.#notesOnce(key, name);
    }
    const isNamed = readRecordMetadata({ ...(pluginData && { pluginData }) }, NodeMetadataKeys.overriddenFields);
    const ownData = overriddenPluginData(context, instance, target, override) ?? (isNamed ? undefined : pluginData);
    this.#records.set(key, { ...override, ...(ownData && { pluginData: ownData }) });
  }

  #choose(nested: DesignNode, key = this.#keyOf(nested)): void {
    const context = this.#context;
    const instance = this.#instance;
    const guids = instanceGuidPath(context.graph, instance, nested, overrideTargetGuid(context));
    if (!guids || key === undefined) return;
    const { componentPropAssignments: _before, ...override } = this.#records.get(key) ?? {
      guidPath: { guids: [...guids] },
    };
    const chosen = writeAssignments(context, nested, this.#writeTree);
    this.#notesOnce(key, 'choices');
    this.#records.set(key, { ...override, ...(chosen.length > 0 && { componentPropAssignments: chosen }) });
  }

  /** What the instance, and those nested in it, keep of a layer when its component changes. */
  #keptFields(target: DesignNode): ReadonlyMap<string, unknown> {
    const around = instancesAround(this.#context.graph, target);
    const inside = around.slice(0, around.indexOf(this.#instance) + 1);
    const kept = new Map<string, unknown>();
    for (const { id, instanceOverrides } of [...inside.reverse(), ...(target.type === 'INSTANCE' ? [target] : [])])
      for (const [field, value] of overridesOf(instanceOverrides, id, target.id) ?? []) kept.set(field, value);
    return kept;
  }
}

const none: ReadonlySet<string> = new Set();

/** What lies in slots can get other names, and the former ones may be those of other records then. */
function withoutSlotContents(override: Fig.NodeChange): Fig.NodeChange {
  const { componentPropAssignments: chosen = [], ...rest } = override;
  const left = chosen.filter((each) => !readAssignedValue(each)?.slotContentId);
  if (left.length === chosen.length) return override;
  return { ...rest, ...(left.length > 0 && { componentPropAssignments: left }) };
}

function keyOf({ guidPath }: Fig.NodeChange): string {
  return guidPathKey(guidPath?.guids ?? []);
}

const textFields: ReadonlySet<string> = new Set(
  figFieldRows.flatMap(([field, { part }]) => (part === 'text' ? [field] : [])),
);
const isOfText = (field: string) => textFields.has(field);
const textRecordFields: ReadonlySet<string> = new Set([...textFields].flatMap(recordFieldsOf));
const overridesText = (override: Fig.NodeChange) =>
  Object.keys(override).some((field) => field !== 'pluginData' && textRecordFields.has(field));

function holdsSlotContent(graph: SceneGraph, { id }: DesignNode): boolean {
  const visit = (nodeId: string): boolean =>
    graph
      .getChildren(nodeId)
      .some((child) => isSlotAssigned(graph, child) || (child.type !== 'INSTANCE' && visit(child.id)));
  return visit(id);
}
