/*
 * Sets the layers of an instance in the design beside those that the written file unfolds to, so
 * that the two can be compared. The constructor walks both trees in step and pairs them until they
 * part, and the pairs then stay as they are. Questions about overrides follow a path through the
 * unfolded tree and end at a layer of the design by way of these pairs. Reading goes the other
 * way: records become nodes again, with the file's identifiers replaced by the design's through
 * the written layers.
 */
import { type DesignNode, findMainComponent, remapTextRunReferences } from '#design/scene';
import { applyPropertyClaims } from '../../assembly/applyPropertyClaims';
import { guidToString } from '../../identifiers/figGuid';
import type { Occurrence } from '../../instances/Occurrence';
import { followPath, isFound } from '../../instances/occurrencePaths';
import { convertNodeChange } from '../../reading/convertNodeChange';
import { bindingScalesFor } from '../../reading/variableBindings';
import { DecodingMapView } from '../../records/DecodingMapView';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { sourceComponentOf } from '../identity/instanceAddresses';
import { withVariableValues } from '../resolveNodeForWrite';
import type { UnfoldedInstance, WrittenLayers } from './WrittenLayers';

/** The layers of an instance, each beside what the file will show in its place. */
export class ShownLayers {
  /** Those that the file has, parents first. */
  readonly pairs: ReadonlyMap<Occurrence, DesignNode>;
  readonly #context: FigWriteContext;
  readonly #layers: WrittenLayers;
  /**
   * Paths of overrides start here, and its source tells which claims are the instance's own.
   */
  readonly #root: Occurrence;

  constructor(context: FigWriteContext, layers: WrittenLayers, instance: DesignNode, { root }: UnfoldedInstance) {
    // The fields must be set before the walk, since it calls hasSameComponent, which reads them.
    this.#context = context;
    this.#layers = layers;
    this.#root = root;
    const pairs = new Map<Occurrence, DesignNode>();
    const visit = (occurrence: Occurrence, node: DesignNode) => {
      pairs.set(occurrence, node);
      // The layer itself keeps its pair, but the contents of two different components have nothing
      // to do with each other.
      if (!this.hasSameComponent(occurrence, node)) return;
      const children = context.graph.getChildren(node.id).filter(({ internalOnly }) => !internalOnly);
      // Children are matched by position alone, so if the numbers differ, as with 3 against 2,
      // none of them gets a pair, nor does anything inside them.
      if (children.length !== occurrence.children.length) return;
      for (const [k, child] of occurrence.children.entries()) visit(child, children[k]);
    };
    visit(root, instance);
    this.pairs = pairs;
  }

  hasSameComponent({ mainComponentId }: Occurrence, node: DesignNode): boolean {
    const shown = node.type === 'INSTANCE' ? findMainComponent(this.#context.graph, node) : undefined;
    // Compares the very node objects. undefined on both sides counts as the same, as for a layer
    // that is no instance and an occurrence without a component.
    return shown === (mainComponentId === null ? undefined : this.#layers.nodeOf(mainComponentId));
  }

  /** The layer that an override is about. */
  targetOf({ guidPath }: Fig.NodeChange): DesignNode | undefined {
    return this.#layerAt((guidPath?.guids ?? []).map(guidToString));
  }

  /**
   * Gives undefined if the path leads nowhere, and also if it ends at a layer that the walk left
   * without a pair.
   */
  #layerAt(path: readonly string[]): DesignNode | undefined {
    const found = followPath(this.#root, path);
    return isFound(found) ? this.pairs.get(found) : undefined;
  }

  /** The layers with such an override of the instance itself. */
  overriddenLayers(isSuch: (override: Fig.NodeChange) => boolean): ReadonlySet<DesignNode> {
    const { propertyClaims, sourceId } = this.#root;
    // Claims can be declared by others than this instance; those are not its own overrides and
    // don't count here.
    const own = propertyClaims.filter(({ declaredBy, properties }) => declaredBy === sourceId && isSuch(properties));
    return new Set(own.flatMap(({ path }) => this.#layerAt(path) ?? []));
  }

  /** The texts for which the instance has chosen words. Readers set these anew where it brings no letters, also if the words stayed the same. */
  layersWithChosenText(): readonly DesignNode[] {
    return [...this.pairs].flatMap(([{ choices }, node]) => (choices.includes('textData') ? node : []));
  }

  /** What the instance will count as changed of each layer, once the file is opened. */
  changedFields(instance: DesignNode): ReadonlyMap<DesignNode, ReadonlySet<string>> {
    const changed = new Map<DesignNode, Set<string>>();
    const { graph } = this.#context;
    // The instance is left out because models are for the layers inside it.
    const inside = new Map([...this.pairs].filter(([, node]) => node !== instance));
    const models = new DecodingMapView(inside, (node) => {
      // The search starts at the parent, so a nested instance is not taken for its own holder, and
      // a layer inside it is compared with that instance's component rather than the outer one's.
      // A layer without a source there is its own model.
      const holder = graph.closest(node.parentId ?? '', ({ type }) => type === 'INSTANCE') ?? instance;
      return { node: graph.getNode(sourceComponentOf(holder, node) ?? '') ?? node, isSwapped: false };
    });
    applyPropertyClaims(graph, this.pairs, models, {
      set: (_, target, field) => changed.set(target, (changed.get(target) ?? new Set()).add(field)),
    });
    // A layer without changes has no entry, rather than an empty set.
    return changed;
  }

  /** What the file shows in the place of a layer, with the design's own names for all else. */
  read(occurrence: Occurrence, node: DesignNode): DesignNode {
    const { layoutScale = 1, variableBindingScales } = occurrence;
    // Identifiers are replaced before the variables' values are put in, as those are looked up in
    // the graph, which goes by the design's own.
    const read = this.#inDesign(convertNodeChange(occurrence.properties, this.#context.blobs, 'occurrence').node, node);
    return withVariableValues(this.#context.graph, {
      ...read,
      variableBindingScales: bindingScalesFor(read.boundVariables, layoutScale, variableBindingScales),
    });
  }

  /** The same for a record with all fields of the layer. */
  readRecord(record: Fig.NodeChange, node: DesignNode): DesignNode {
    // Unlike read, this puts in no variable values or scales.
    return this.#inDesign(convertNodeChange(record, this.#context.blobs, 'occurrence').node, node);
  }

  #inDesign(read: DesignNode, { id, parentId }: DesignNode): DesignNode {
    const layers = this.#layers;
    const style = (each: string) => layers.styleIdOf(each);
    // null stays null, for a layer without such a style.
    const styleOrNone = (each: string | null) => each && style(each);
    const bound = Object.entries(read.boundVariables);
    // Identifiers that the design has no match for stay as the file has them. In variableModes
    // both the key and the value are identifiers, so both are replaced.
    return {
      ...read,
      id,
      parentId,
      fillStyleId: styleOrNone(read.fillStyleId),
      strokeStyleId: styleOrNone(read.strokeStyleId),
      textStyleId: styleOrNone(read.textStyleId),
      effectStyleId: styleOrNone(read.effectStyleId),
      gridStyleId: styleOrNone(read.gridStyleId),
      ...(read.styleRuns.length > 0 && {
        styleRuns: remapTextRunReferences(read.styleRuns, {
          variable: (each) => layers.resourceIdOf(each),
          style,
          node: (each) => layers.nodeOf(each)?.id ?? each,
        }),
      }),
      ...(bound.length > 0 && {
        boundVariables: Object.fromEntries(bound.map(([field, each]) => [field, layers.resourceIdOf(each)])),
      }),
      variableModes: Object.fromEntries(
        Object.entries(read.variableModes).map((pair) => pair.map((each) => layers.resourceIdOf(each))),
      ),
    };
  }
}
