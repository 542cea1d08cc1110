import { checkLayerCount, checkLayers, checkPictures, checkRecordCount } from '#design/formats';
import { type DesignNode, type GraphChange, imagesOf, type SceneGraph } from '#design/scene';

type NodeChange = GraphChange['nodes'][number];

/** Throws which limit of designs a step breaks. So it is taken back while its user still knows what it was, and what is open can be saved. */
export function checkStep(graph: SceneGraph, { nodes, variables, collections }: GraphChange): void {
  const there = nodes.filter(({ after }) => after);
  const created = there.filter(({ before }) => !before);
  const hasMoreLayers = created.length > nodes.length - there.length;
  if (hasMoreLayers || [...variables.records, ...collections.records].some(({ before }) => !before)) {
    checkLayerCount(graph);
    checkRecordCount(graph);
  }
  checkLayers(graph, new Set(there.flatMap((change) => [change.record, ...movedAlong(graph, change)])));
  if (there.some(showsNewPicture)) checkPictures(graph);
}

/** What lies in a moved layer. All that is new was noted itself. */
function movedAlong(graph: SceneGraph, { record, before }: NodeChange): readonly DesignNode[] {
  return before && 'parentId' in before ? graph.flattenTree(record.id).map(({ node }) => node) : [];
}

function showsNewPicture({ record, before }: NodeChange): boolean {
  const shown = new Set(before ? imagesOf({ ...record, ...before }) : []);
  return imagesOf(record).some((hash) => !shown.has(hash));
}
