/*
 * Collects override flags in one draft for each instance, so that many calls of set end in a
 * single graph update when write runs.
 */
import {
  cloneInstanceOverrides,
  type DesignNode,
  type InstanceOverridesDraft,
  type SceneGraph,
  setOverrideFlag,
} from '#design/scene';

/** Gathers what instances keep of their own while their layers are made. */
export class OverrideDrafts {
  readonly #drafts = new Map<DesignNode, InstanceOverridesDraft>();

  set(instance: DesignNode, target: DesignNode, field: string, value?: unknown): void {
    // Later calls for the same instance must continue its draft, or earlier flags would be lost.
    const draft = this.#drafts.get(instance) ?? cloneInstanceOverrides(instance.instanceOverrides);
    this.#drafts.set(instance, draft);
    setOverrideFlag(draft, instance.id, target.id, field, value);
  }

  write(graph: SceneGraph): void {
    for (const [{ id }, instanceOverrides] of this.#drafts) graph.updateNode(id, { instanceOverrides });
    // A second write must not repeat old drafts.
    this.#drafts.clear();
  }
}
