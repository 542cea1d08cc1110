import { cutName } from '#basics';
import { CLIPPING_NODE_TYPES, type SceneGraph } from '#design/scene';

/** What the animation of these layers is called: as the design, with the name of their frame behind it where there are several to tell apart. */
export function animationTitle(graph: SceneGraph, roots: readonly string[], design: string): string {
  const title = design.trim() || 'Дизайн';
  const frames = new Set(graph.getPages().flatMap(({ id }) => framesIn(graph, id)));
  const [frame, ...others] = new Set(roots.map((id) => frameAround(graph, id, frames)));
  const name = frame && !others.length && frames.size > 1 ? cutName(graph.getNode(frame)?.name.trim() ?? '', 60) : '';
  return name && name !== title ? `${cutName(title, 97 - name.length)} · ${name}` : cutName(title, 100);
}

function framesIn(graph: SceneGraph, parentId: string): string[] {
  return graph.getChildren(parentId).flatMap(({ id, type }) => {
    if (type === 'SECTION') return framesIn(graph, id);
    return CLIPPING_NODE_TYPES.has(type) ? id : [];
  });
}

function frameAround(graph: SceneGraph, id: string, frames: ReadonlySet<string>): string | undefined {
  for (let node = graph.getNode(id); node; node = node.parentId ? graph.getNode(node.parentId) : undefined)
    if (frames.has(node.id)) return node.id;
  return undefined;
}
