import { type DesignNode, getHuggedSize, type NodeChanges, rememberHuggedSize, type SceneGraph } from '#design/scene';
import { recordLostTrust, withLayout } from '#design/text';

export interface GraphPreview {
  /** What `work` writes shows, and leaves no trace in history and file. */
  run(work: () => void): void;
  /** The same for what is held over the design, where no auto layout places it. */
  hold(work: () => void): void;
  /** Everything is as before. Answers whether anything was another. */
  revert(): boolean;
}

/** Shows changes to a document while something is in the hand. */
export function createGraphPreview(graph: SceneGraph): GraphPreview {
  const before = new Map<DesignNode, Record<string, unknown>>();
  const note = (node: DesignNode, changes: NodeChanges) => {
    const old = before.get(node) ?? {};
    for (const field of Object.keys(changes)) if (!(field in old)) old[field] = Reflect.get(node, field);
    before.set(node, old);
  };
  /** What files say of the layouts counts again once all is as they have it. */
  let finishTrust: ReturnType<typeof recordLostTrust> | undefined;
  const hold = (work: () => void) => {
    finishTrust ??= recordLostTrust(graph);
    graph.runPreviewUpdates(work, note);
  };
  return {
    run: (work) => hold(() => withLayout(graph, work)),
    hold,
    revert() {
      graph.preserveSourceMetadataDuring(() => {
        for (const [node, old] of before) {
          graph.updateNodePreview(node.id, old);
          // What lies freely in it is back with its size, too.
          if (getHuggedSize(node)) rememberHuggedSize(node);
        }
      });
      finishTrust?.()(false);
      finishTrust = undefined;
      const hadChanges = before.size > 0;
      before.clear();
      return hadChanges;
    },
  };
}
