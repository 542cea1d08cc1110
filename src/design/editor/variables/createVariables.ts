/*
 * Edits variables, their collections and modes in the graph, and has the layers that follow them
 * show the result. An edit that alters what layers show runs as one history step that also gives
 * those layers their values anew. An edit of names, order or other description is a step too, but
 * leaves the layers alone. Choosing the mode to look at runs outside the history, yet refreshes
 * the layers all the same. The data lives in the context's graph, not here, and edits of an
 * unknown id mostly end before a step is recorded.
 */
import {
  isModeAttributeName,
  NodeMetadataKeys,
  readEngineMetadata,
  removeEngineMetadata,
  type SceneGraph,
  sortedModes,
  type Variable,
  type VariableCollection,
  type VariableMode,
  type VariableType,
  type VariableValue,
} from '#design/scene';
import { applyVariablesWithLayout } from '#design/text';
import type { EditorContext } from '../core/EditorContext';
import { fitsVariable, type TokenFields, writeOptional, writeVariableValue } from './variableFields';

export type Variables = ReturnType<typeof createVariables>;

/** Values with names, which layers follow, and the modes in which they differ. */
export function createVariables(context: EditorContext) {
  // The graph is left out here and read from the context on each call, so that a context that gets
  // another graph is followed. A graph kept from this moment would then be the wrong one.
  const { recordStep, changeWithoutStep, requestRefresh, requestRender } = context;

  /** Gives the layers that follow these variables their values anew. */
  function refreshVariables(variables: Iterable<string>): void {
    applyVariablesWithLayout(context.graph, { variables });
    requestRender();
  }

  /** One step that touches what these variables show. */
  function change(label: string, variables: Iterable<string>, work: () => void, coalesceKey?: string): void {
    // Copied before the work runs, because a caller may hand over a list that the work itself
    // changes: removing a collection passes that collection's own variableIds.
    const ids = [...variables];
    const run = () => {
      work();
      refreshVariables(ids);
    };
    // The refresh is part of what is recorded, so the layers' new values belong to the same step
    // as the change that caused them.
    recordStep(label, run, coalesceKey);
  }

  /** One step that only changes how variables are shown and exported. */
  function describe(label: string, work: () => void): void {
    // Layers aren't given their values again, so this suits only edits that leave every resolved
    // value as it is.
    recordStep(label, work);
    requestRefresh();
  }

  const collectionOf = (id: string) => context.graph.variableCollections.get(id);
  const modeOf = (id: string, modeId: string) => collectionOf(id)?.modes.find((mode) => mode.modeId === modeId);

  // Changes the record in place, so whoever holds the variable sees the new fields. An unknown id
  // is ignored.
  function write(id: string, fields: Partial<Variable>): void {
    const variable = context.graph.variables.get(id);
    if (variable) Object.assign(variable, fields);
  }

  // For an unknown id the fields land on a throwaway object and nothing is stored.
  function writeCollection(id: string, fields: Partial<VariableCollection>): void {
    Object.assign(collectionOf(id) ?? {}, fields);
  }

  // Puts a new list of modes in place in which one mode is exchanged; the others stay the same
  // objects, in the same order.
  const writeMode = (id: string, modeId: string, toMode: (mode: VariableMode) => VariableMode) =>
    writeCollection(id, {
      modes: collectionOf(id)?.modes.map((mode) => (mode.modeId === modeId ? toMode(mode) : mode)) ?? [],
    });

  /** Changes modes, and all that the collection's variables show with it. */
  function changeModes<Result>(label: string, collectionId: string, work: (graph: SceneGraph) => Result): Result {
    return recordStep(label, () => {
      // The work comes first, as the refresh has to resolve values with the modes as they are
      // afterwards. Its result goes out through recordStep, which is how a new mode's id reaches
      // the caller.
      const result = work(context.graph);
      refreshVariables(collectionOf(collectionId)?.variableIds ?? []);
      return result;
    });
  }

  /** What is looked at is no part of the history. */
  function setActiveMode(collectionId: string, modeId: string): void {
    // An unknown mode or collection leaves the shown mode as it is.
    if (!modeOf(collectionId, modeId)) return;
    changeWithoutStep(() => {
      context.graph.setActiveMode(collectionId, modeId);
      refreshVariables(collectionOf(collectionId)?.variableIds ?? []);
    });
  }

  return {
    refreshVariables: ({ variables }: { readonly variables: Iterable<string> }) => refreshVariables(variables),
    getVariable: (id: string) => context.graph.variables.get(id),
    getVariablesByType: (type: VariableType) => context.graph.getVariablesByType(type),
    getVariablesForCollection: (id: string) => context.graph.getVariablesForCollection(id),
    resolveColorVariable: (id: string) => context.graph.resolveColorVariable(id),
    resolveNumberVariable: (id: string) => context.graph.resolveNumberVariable(id),
    getCollection: collectionOf,
    getCollections: () => [...context.graph.variableCollections.values()],
    getCollectionCount: () => context.graph.variableCollections.size,
    getVariableCount: () => context.graph.variables.size,

    addCollection: (collection: VariableCollection) =>
      describe('Add collection', () => context.graph.addCollection(collection)),
    renameCollection(id: string, name: string): void {
      if (collectionOf(id)) describe('Rename collection', () => writeCollection(id, { name }));
    },
    removeCollection(id: string): void {
      const collection = collectionOf(id);
      if (collection) change('Remove collection', collection.variableIds, () => context.graph.removeCollection(id));
    },

    addVariable: (variable: Variable) => describe('Add variable', () => context.graph.addVariable(variable)),
    renameVariable(id: string, name: string): void {
      if (context.graph.variables.has(id)) describe('Rename variable', () => write(id, { name }));
    },
    /** Right after the original. */
    duplicateVariable(id: string, name: string): string | null {
      const { graph } = context;
      const source = graph.variables.get(id);
      const collection = source && collectionOf(source.collectionId);
      if (!source || !collection) return null;
      // Made before the step, so that the id can be both written within it and returned.
      const copyId = graph.generateEntityId();
      // Files would take it for the published original.
      const { key: _key, version: _version, fileFields: _fileFields, ...fields } = structuredClone(source);
      describe('Duplicate variable', () => {
        graph.addVariable({ ...fields, id: copyId, name });
        // Adding may already have put the copy into the list, so it is taken out before it is
        // placed. With a copy c of a, [a, b, c] becomes [a, b] and then [a, c, b].
        const order = collection.variableIds.filter((each) => each !== copyId);
        writeCollection(collection.id, { variableIds: order.toSpliced(order.indexOf(id) + 1, 0, copyId) });
      });
      return copyId;
    },
    removeVariable(id: string): void {
      if (context.graph.variables.has(id)) change('Remove variable', [id], () => context.graph.removeVariable(id));
    },
    setVariableOrder(collectionId: string, order: readonly string[]): void {
      const ids = collectionOf(collectionId)?.variableIds;
      if (!ids) return;
      // Ids that aren't in the collection and repeated ones drop out, and those left unnamed
      // follow in their old order, so no variable gets lost. With [a, b, c] stored, an order of
      // [c, x, c] gives [c, a, b].
      const variableIds = [...new Set([...order.filter((id) => ids.includes(id)), ...ids])];
      // An order that moves nothing records no step.
      if (variableIds.some((id, k) => id !== ids[k]))
        describe('Reorder variables', () => writeCollection(collectionId, { variableIds }));
    },

    /** With a coalesce key, all values of one drag are one step. A value of another type than the variable's is refused. */
    updateVariableValue(id: string, modeId: string, value: VariableValue, coalesceKey?: string): void {
      const variable = context.graph.variables.get(id);
      const isInMode = variable && modeOf(variable.collectionId, modeId);
      // Checked before the step, so a refused value leaves no empty entry in the history. An alias
      // is refused as well if it leads back to this variable.
      if (!isInMode || !fitsVariable(context.graph, variable, modeId, value)) return;
      change('Update variable value', [id], () => writeVariableValue(variable, modeId, value), coalesceKey);
    },
    updateVariableToken(id: string, fields: TokenFields): void {
      const variable = context.graph.variables.get(id);
      // Cloned so that later changes to the caller's objects don't reach the variable. A field
      // given as undefined is removed, but the description becomes an empty text.
      if (variable) describe('Update variable token', () => writeOptional(variable, structuredClone(fields)));
    },

    addMode(collectionId: string, name?: string): string | undefined {
      // Without a name, the number comes from the count: a collection with two modes gets "Mode
      // 3".
      const collection = collectionOf(collectionId);
      return (
        collection &&
        changeModes('Add mode', collectionId, (graph) =>
          graph.createMode(collectionId, name ?? `Mode ${collection.modes.length + 1}`),
        )
      );
    },
    renameMode(collectionId: string, modeId: string, name: string): void {
      if (modeOf(collectionId, modeId))
        describe('Rename mode', () => context.graph.renameMode(collectionId, modeId, name));
    },
    /** The last one stays. */
    removeMode: (collectionId: string, modeId: string) =>
      changeModes('Remove mode', collectionId, (graph) => graph.removeMode(collectionId, modeId)),
    duplicateMode(collectionId: string, modeId: string): string | undefined {
      const mode = modeOf(collectionId, modeId);
      return (
        mode &&
        changeModes('Duplicate mode', collectionId, (graph) =>
          graph.createMode(collectionId, `${mode.name} copy`, modeId),
        )
      );
    },
    setDefaultMode: (collectionId: string, modeId: string) =>
      changeModes('Set default mode', collectionId, (graph) => graph.setDefaultMode(collectionId, modeId)),
    setActiveMode,
    /** Goes on in the modes in which a file was left: its layers show the default ones. */
    resumeModes(): void {
      const { shownMode } = NodeMetadataKeys;
      for (const collection of context.graph.variableCollections.values()) {
        const place = readEngineMetadata(collection.pluginData, shownMode);
        // Compared with null, since 0 is a valid place: the first of the sorted modes.
        if (place === null) continue;
        // The note is removed once read, so that resuming again doesn't undo a mode chosen since.
        // If no other plugin data is left, the field goes too.
        const pluginData = removeEngineMetadata(collection.pluginData ?? [], [shownMode]);
        writeOptional(collection, { pluginData: pluginData.length ? pluginData : undefined });
        // A place beyond the end of the sorted modes falls back to the default mode.
        setActiveMode(collection.id, sortedModes(collection)[place]?.modeId ?? collection.defaultModeId);
      }
    },
    /** Goes on in the modes that were chosen in `before`, as whose layers go on where nobody has edited them elsewhere. */
    followModes(before: SceneGraph): void {
      for (const { id, defaultModeId } of context.graph.variableCollections.values()) {
        const shown = before.getActiveModeId(id);
        if (!shown || shown === defaultModeId) continue;
        // A mode counts as chosen only if it wasn't the default before, and it must still exist.
        // Say the default is now light: dark stays shown if light was the default before, but
        // gives way to light if dark was merely the old default.
        const isChosen = shown !== before.variableCollections.get(id)?.defaultModeId && modeOf(id, shown);
        setActiveMode(id, isChosen ? shown : defaultModeId);
      }
    },
    setModeCondition(collectionId: string, modeId: string, text?: string): void {
      const condition = text?.trim();
      const mode = modeOf(collectionId, modeId);
      // A missing condition and an empty one count as the same, so blank text on a mode without a
      // condition records nothing. On a mode that has one, blank text removes it.
      if (!mode || (mode.condition ?? '') === (condition ?? '')) return;
      describe('Set mode condition', () =>
        writeMode(collectionId, modeId, ({ condition: _old, ...rest }) => ({
          ...rest,
          ...(condition && { condition }),
        })));
    },
    setModeAttribute(collectionId: string, text?: string): void {
      // Blank text becomes undefined, which makes writeOptional delete the field. A name that
      // isn't valid for an attribute changes nothing.
      const modeAttribute = text?.trim() || undefined;
      const collection = collectionOf(collectionId);
      if (!collection || collection.modeAttribute === modeAttribute) return;
      if (modeAttribute && !isModeAttributeName(modeAttribute)) return;
      describe('Set mode attribute', () => writeOptional(collection, { modeAttribute }));
    },
  };
}
