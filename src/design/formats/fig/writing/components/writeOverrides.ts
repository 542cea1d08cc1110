import {
  type DesignNode,
  instancesAround,
  isSlotAssigned,
  NodeMetadataKeys,
  overridesOf,
  type SceneGraph,
} from '#design/scene';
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
import { type Override, overriddenFields } from './overriddenFields';
import { overriddenPluginData } from './overriddenPluginData';
import { createNodeFields } from './overrideNodeFields';
import { writeAssignments } from './writeAssignments';
import { writeLayout } from './writeLayout';
import type { WriteTree } from './writeSlotContent';
import { type ShownLayer, wrongWords } from './wrongWords';

/**
 * An instance's record with all that it says of the layers that it shows. The words that it came with stay as far as the file, once it is opened, shows
 * what the design does now. What they don't say, or say otherwise, is written anew.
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
  const words = new InstanceWords(context, instance, writeTree);
  const withWords = () => {
    const symbolOverrides = words.records();
    return symbolOverrides.length ? { ...record, symbolData: { ...symbolData, symbolOverrides } } : record;
  };
  words.fillSlots();
  let spokenOf: ReadonlySet<DesignNode> = new Set();
  // Each reading can show layers that the last one didn't.
  for (let reading = 0; reading < mostReadings; reading++) {
    const unfolded = layers.unfold(instance, withWords());
    for (const { path } of unfolded.unresolved) words.forget(path.join('/'));
    const shown = new ShownLayers(context, layers, instance, unfolded);
    spokenOf = shown.spokenOf(speaksOfText);
    if (!words.correct(shown)) break;
  }
  for (const field of words.unsaid()) context.onUnsaid?.(field);
  return { ...withWords(), derivedSymbolData: writeLayout(context, instance, spokenOf) };
}

const mostReadings = 8;

class InstanceWords {
  readonly #context: FigWriteContext;
  readonly #instance: DesignNode;
  readonly #writeTree: WriteTree;
  readonly #fieldsOf: (target: DesignNode) => Fig.NodeChange;
  /** As its file had them, which can speak of one layer in several. */
  readonly #said: readonly Fig.NodeChange[];
  /** All that is said of each layer, by the way to it. */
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
    this.#said = encodeKeptRawValue(context, symbolOverrides as readonly Fig.NodeChange[]); // kept as they were read
    for (const word of this.#said) this.#records.set(keyOf(word), { ...this.#records.get(keyOf(word)), ...word });
  }

  records(): Fig.NodeChange[] {
    const left = new Map(this.#records);
    const held = this.#said.flatMap((word) => {
      const key = keyOf(word);
      const record = this.#written.has(key) ? left.get(key) : this.#records.has(key) && word;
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
  unsaid(): readonly string[] {
    return this.#doubtful;
  }

  /** Says of each layer what the file would show or keep otherwise. False when that is nothing. */
  correct(shown: ShownLayers): boolean {
    this.#doubtful = [];
    const keys = new Map<DesignNode, string>();
    for (const [key, word] of this.#records) {
      const target = shown.targetOf(word);
      if (!target || keys.has(target)) continue;
      keys.set(target, key);
      // Parts of it hold also in what is written anew.
      if (!this.#written.has(key)) this.#context.remembered.overrides.set(target.id, word);
    }
    const told = shown.changedFields(this.#instance);
    let isCorrected = false;
    for (const [occurrence, target] of shown.pairs) {
      const key = keys.get(target) ?? this.#keyOf(target);
      if (key === undefined) continue;
      const layer = {
        instance: this.#instance,
        target,
        shown,
        occurrence,
        told: told.get(target) ?? none,
        own: this.#ownFields(target),
        word: this.#records.get(key) ?? {},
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
    const { fields, surplus, hasOtherChoices } = wrongWords(this.#context, layer);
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

  #rewrite(key: string, { target, own }: ShownLayer, fields: readonly string[], left: readonly string[]): void {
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
    let word: Fig.NodeChange = { guidPath: { guids: [...guids] }, ...held };
    for (const field of fields) {
      const override: Override = {
        context,
        instance,
        holder,
        target,
        guids,
        said: word,
        fieldsOf: this.#fieldsOf,
        ...(own.has(field) && { value: own.get(field) }),
      };
      const added = overriddenFields(override, field) ?? {};
      // How its letters look says nothing of the words, which stay.
      const textData = added.textData && { ...pickFields(word.textData ?? {}, ['characters']), ...added.textData };
      word = { ...word, ...added, ...mergeConsumptionMaps(word, added), ...(textData && { textData }) };
      for (const name of Object.keys(added)) this.#notesOnce(key, name);
    }
    const isNamed = readRecordMetadata({ ...(pluginData && { pluginData }) }, NodeMetadataKeys.overriddenFields);
    const ownData = overriddenPluginData(context, instance, target, word) ?? (isNamed ? undefined : pluginData);
    this.#records.set(key, { ...word, ...(ownData && { pluginData: ownData }) });
  }

  #choose(nested: DesignNode, key = this.#keyOf(nested)): void {
    const context = this.#context;
    const instance = this.#instance;
    const guids = instanceGuidPath(context.graph, instance, nested, overrideTargetGuid(context));
    if (!guids || key === undefined) return;
    const { componentPropAssignments: _before, ...word } = this.#records.get(key) ?? {
      guidPath: { guids: [...guids] },
    };
    const chosen = writeAssignments(context, nested, this.#writeTree);
    this.#notesOnce(key, 'choices');
    this.#records.set(key, { ...word, ...(chosen.length > 0 && { componentPropAssignments: chosen }) });
  }

  /** What the instance, and those nested in it, keep of a layer when its component changes. */
  #ownFields(target: DesignNode): ReadonlyMap<string, unknown> {
    const around = instancesAround(this.#context.graph, target);
    const inside = around.slice(0, around.indexOf(this.#instance) + 1);
    const own = new Map<string, unknown>();
    for (const { id, instanceOverrides } of [...inside.reverse(), ...(target.type === 'INSTANCE' ? [target] : [])])
      for (const [field, value] of overridesOf(instanceOverrides, id, target.id) ?? []) own.set(field, value);
    return own;
  }
}

const none: ReadonlySet<string> = new Set();

function keyOf({ guidPath }: Fig.NodeChange): string {
  return guidPathKey(guidPath?.guids ?? []);
}

const textFields: ReadonlySet<string> = new Set(
  figFieldRows.flatMap(([field, { part }]) => (part === 'text' ? [field] : [])),
);
const isOfText = (field: string) => textFields.has(field);
const textRecordFields: ReadonlySet<string> = new Set([...textFields].flatMap(recordFieldsOf));
const speaksOfText = (word: Fig.NodeChange) =>
  Object.keys(word).some((field) => field !== 'pluginData' && textRecordFields.has(field));

function holdsSlotContent(graph: SceneGraph, { id }: DesignNode): boolean {
  const visit = (nodeId: string): boolean =>
    graph
      .getChildren(nodeId)
      .some((child) => isSlotAssigned(graph, child) || (child.type !== 'INSTANCE' && visit(child.id)));
  return visit(id);
}
