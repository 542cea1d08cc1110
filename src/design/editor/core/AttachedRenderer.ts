import type { SceneGraph } from '#design/scene';

/** What the editor needs of whoever draws its document: to forget the pictures of what has changed. */
export interface AttachedRenderer {
  readonly isDestroyed: boolean;
  invalidateVectorPath?(nodeId: string): void;
  invalidateNodePicture?(nodeId: string, changed?: readonly string[]): void;
  invalidateAllPictures?(): void;
  readonly tiledScene?: { invalidateNode(nodeId: string, graph: SceneGraph): void; invalidateStructure(): void };
}
