import { instancesAround } from '../components/links';
import type { SceneGraph } from '../document/SceneGraph';
import { fieldsOfBindings } from '../document/writeNode';
import { fieldsWith } from '../fields/nodeFields';
import type { DesignNode } from '../nodes/DesignNode';
import { nodeReferences } from '../transfer/nodeReferences';
import { type EditsElsewhere, workedOut } from './EditsElsewhere';
import type { FieldState, GraphChange, RecordChange, TableChange } from './GraphChange';
import { fieldsOfTurn } from './keepWording';
import { changesOwnRecord, childrenIn, overtaken } from './restoreGraphChange';

/**
 * Tells whether a change that was made in `former` can be taken back, or done again, in the `graph` that somebody else has left. It can while nobody has edited the same
 * fields, what they follow from, or what follows from them: all is brought back exactly as it was, and nothing is laid out or copied into instances anew.
 */
export function createFitCheck(
  former: SceneGraph,
  graph: SceneGraph,
  edits: EditsElsewhere,
): (change: GraphChange) => boolean {
  const edited = graph.getNodes(edits.keys());
  const isGone = (id: string) => (edits.has(id) || former.isEntityIdTaken(id)) && !graph.isEntityIdTaken(id);
  /** What holds something that was edited. */
  const holders = new Set(edited.flatMap((node) => idsAround(graph, node)));
  /** What the file calls layers that came: some were deleted here, and are back for what somebody else has done in them. */
  const cameBack = new Set(edited.flatMap(({ id, source }) => (edits.get(id) === null ? (source.id ?? []) : [])));
  const followed = fieldsOfFollowers(graph, edited, edits);
  const hasOtherVariables =
    [...edits.keys()].some((id) => graph.variables.has(id) || graph.variableCollections.has(id)) ||
    edited.some(({ id, boundVariables }) => {
      const fields = edits.get(id);
      return fields ? fields.includes('boundVariables') : Object.keys(boundVariables).length > 0;
    });

  /** Whether somebody has edited one of these fields, in the layer or in what it follows. */
  function isEdited(node: DesignNode, fields: readonly string[]): boolean {
    const others = followed.get(node.id);
    if (others === null || others?.some((field) => fields.includes(field))) return true;
    const seen = new Set<string>();
    for (let id: string | null = node.id; id && !seen.has(id); id = graph.getNode(id)?.componentId ?? null) {
      const own = edits.get(id);
      if (own === null || own?.some((field) => fields.includes(field))) return true;
      seen.add(id);
    }
    return false;
  }

  /** Whether the layer lies beside something new in what arranges both. */
  function isArrangedAnew({ parentId }: DesignNode, fields: readonly string[]): boolean {
    const parent = graph.getNode(parentId ?? '');
    const isArranged = parent && (parent.layoutMode !== 'NONE' || arranging.has(parent.type));
    return Boolean(
      isArranged && edits.get(parent.id)?.includes('childIds') && fields.some((each) => placing.has(each)),
    );
  }

  /** Whether the layer, which is still there, would follow something that isn't. */
  function leadsToGone(id: string, state: FieldState): boolean {
    const node = graph.getNode(id);
    return node !== undefined && nodeReferences({ ...node, ...state }).some(isGone);
  }

  /** Whether somebody has given another order to layers that the change reorders or puts in the place of others, as in a group, or has taken them elsewhere. */
  function isReorderedAnew({ id }: DesignNode, before: FieldState, after: FieldState): boolean {
    const [old, latter] = [before, after].map(childrenIn);
    const moved = graph.getNodes(overtaken(old, latter));
    const all = new Set([...old, ...latter]).size;
    const replaces = all > old.length && all > latter.length;
    const [known, now] = [former, graph].map((each) => each.getNode(id)?.childIds ?? []);
    return (
      moved.some(({ parentId }) => parentId !== id) ||
      ((moved.length > 0 || replaces) && overtaken(known, now).length > 0)
    );
  }

  /** Whether an instance around keeps by now what the layer, which is nested in it, has kept itself. */
  function isKeptAround(node: DesignNode, fields: readonly string[]): boolean {
    const around = fields.includes('instanceOverrides') ? instancesAround(graph, node) : [];
    return around.some(({ id, instanceOverrides }) => former.getNode(id)?.instanceOverrides !== instanceOverrides);
  }

  /** Whether somebody has edited the component, or the layer of one, that is followed. */
  const isFollowingEdited = ({ componentId }: { readonly componentId?: unknown }) =>
    typeof componentId === 'string' && (edits.has(componentId) || holders.has(componentId));

  function fitsNode({ record, before, after }: RecordChange<DesignNode>): boolean {
    if (before && after) {
      const { boundVariables } = { ...record, ...after };
      const turn = fieldsOfTurn(record);
      const fields = [
        ...fieldsOf(before),
        ...fieldsOfBindings({ ...record, ...before }, boundVariables),
        ...(turn.some((field) => field in before) ? turn : []),
      ];
      return (
        !isGone(record.id) &&
        !changesOwnRecord(before, after) &&
        ![before, after].some((state) => leadsToGone(record.id, state)) &&
        !isEdited(record, fields) &&
        !isArrangedAnew(record, fields) &&
        !isReorderedAnew(record, before, after) &&
        !isKeptAround(record, fields) &&
        ![before, after].some(isFollowingEdited) &&
        !fields.some((field) => isNamedAnew(field, record, before, after))
      );
    }
    const { id, parentId, source } = record;
    const leadsTo = [parentId, ...nodeReferences(record)].filter((each) => each !== null);
    return (
      !edits.has(id) &&
      !cameBack.has(source.id ?? id) &&
      !holders.has(id) &&
      !followed.has(id) &&
      !isArrangedAnew(record, ['parentId']) &&
      !leadsTo.some(isGone) &&
      !isFollowingEdited(record) &&
      !isNamedAnew('', record)
    );
  }

  const isPlain = ({ records, order }: TableChange<{ readonly id: string }>) =>
    !records.length && order.before.join() === order.after.join();

  return ({ nodes, variables, collections, activeMode }) =>
    isPlain(collections) &&
    (isPlain(variables) || !hasOtherVariables) &&
    [...activeMode.before].join() === [...activeMode.after].join() &&
    nodes.every(fitsNode);
}

function idsAround(graph: SceneGraph, node: DesignNode): string[] {
  const parent = graph.parentOf(node);
  return [node.id, ...(parent ? idsAround(graph, parent) : [])];
}

/** By the id of each layer that an edited one follows, what was edited there: whoever changes the first changes the other one, too. */
function fieldsOfFollowers(
  graph: SceneGraph,
  edited: readonly DesignNode[],
  edits: EditsElsewhere,
): Map<string, readonly string[] | null> {
  const followed = new Map<string, readonly string[] | null>();
  for (const node of edited) {
    const fields = edits.get(node.id) ?? null;
    for (let id = node.componentId; id; id = graph.getNode(id)?.componentId ?? null) {
      const known = followed.get(id);
      if (known === null) break;
      followed.set(id, fields && [...(known ?? []), ...fields]);
    }
  }
  return followed;
}

/** The order of layers is joined, and what is worked out goes along. */
const fieldsOf = (state: FieldState) =>
  Object.keys(state).filter((field) => field !== 'childIds' && !workedOut.has(field));

/** Whether it names a component property that is new, which has another name once the design was saved. Without a field, all of them count. */
function isNamedAnew(field: string, ...states: readonly object[]): boolean {
  return states.some((state) =>
    referring.some(
      (each) => (each === field || !field) && JSON.stringify(Reflect.get(state, each) ?? null).includes('"prop:'),
    ),
  );
}

const referring = fieldsWith('refers', true).filter(
  (field) => field.startsWith('componentProp') || field === 'variantPropSpecs',
);
const placing: ReadonlySet<string> = new Set(
  fieldsWith('layout', 'place', 'size', 'flow', 'outline', 'presence', 'tree'),
);
const arranging: ReadonlySet<string> = new Set(['GROUP', 'BOOLEAN_OPERATION', 'COMPONENT_SET']);
