import {
  checkFileSize,
  checkLayerCount,
  checkLayers,
  checkPictures,
  lacksHiddenPage,
  layerWeight,
  sumOfWeights,
  writtenLayers,
} from '#design/formats';
import { type DesignNode, designLimits, type GraphChange, imagesOf, type SceneGraph } from '#design/scene';

type NodeChange = GraphChange['nodes'][number];

/** Throws which limit of designs a step breaks. So it is taken back while its user still knows what it was, and what is open can be saved. */
export function checkStep(graph: SceneGraph, change: GraphChange): void {
  const { nodes } = change;
  const there = nodes.filter(({ after }) => after);
  const created = there.filter(({ before }) => !before);
  if (created.length > nodes.length - there.length) checkLayerCount(graph);
  checkRecords(graph, change);
  checkLayers(graph, new Set(there.flatMap((each) => [each.record, ...movedAlong(graph, each)])));
  const hasNewPictures = there.some(showsNewPicture);
  if (hasNewPictures) checkPictures(graph);
  const [before, after] = [nodes.flatMap(nodeBefore), there.map(({ record }) => record)].map((list) =>
    sumOfWeights(list.map(layerWeight)),
  );
  const growth = { bytes: after.bytes - before.bytes, values: after.values - before.values };
  if (hasNewPictures || growth.bytes > 0 || growth.values > 0) checkFileSize(graph, growth, hasNewPictures);
}

/** More than new layers make records: whatever leaves an instance or is changed in one gets its own. */
function checkRecords(graph: SceneGraph, { nodes, variables, collections }: GraphChange): void {
  const others = graph.variables.size + graph.variableCollections.size;
  const isPlain = !variables.records.length && !collections.records.length && !nodes.some(changesRecords);
  if (isPlain || graph.nodes.size + others < designLimits.records) return;
  const hidden = Number(lacksHiddenPage(graph));
  const records = writtenLayers(graph.nodes).length + others + hidden;
  if (records <= designLimits.records) return;
  const earlier = new Map(graph.nodes);
  for (const { record } of nodes) earlier.delete(record.id);
  for (const node of nodes.flatMap(nodeBefore)) earlier.set(node.id, node);
  // Who has opened a design with too many can make them fewer.
  if (
    records >
    writtenLayers(earlier).length + variables.order.before.length + collections.order.before.length + hidden
  )
    throw new Error('В дизайне больше 10 000 слоёв и переменных. Разделите его на несколько файлов.');
}

/** All but these steps leave each layer the record that it has, and are many. */
function changesRecords({ before, after }: NodeChange): boolean {
  return !before || !after || ['parentId', 'type', 'instanceOverrides'].some((field) => field in after);
}

function nodeBefore({ record, before }: NodeChange): DesignNode[] {
  return before ? [{ ...record, ...before }] : [];
}

/** What lies in a moved layer. All that is new was noted itself. */
function movedAlong(graph: SceneGraph, { record, before }: NodeChange): readonly DesignNode[] {
  return before && 'parentId' in before ? graph.flattenTree(record.id).map(({ node }) => node) : [];
}

function showsNewPicture({ record, before }: NodeChange): boolean {
  const shown = new Set(before ? imagesOf({ ...record, ...before }) : []);
  return imagesOf(record).some((hash) => !shown.has(hash));
}
