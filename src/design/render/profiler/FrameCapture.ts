import type { DesignNode } from '#design/scene';
import type { FrameStats } from './FrameStats';

/** How long one node took, with all that it holds. Times are milliseconds since the capture began. */
export interface NodeProfile {
  readonly nodeId: string;
  readonly name: string;
  readonly type: string;
  readonly depth: number;
  readonly startTime: number;
  endTime: number;
  /** Without its children. */
  selfTime: number;
  drawCalls: number;
  /** It lies outside the view and wasn't drawn. */
  readonly culled: boolean;
  readonly children: NodeProfile[];
}

/** What was drawn between two moments, node by node. */
export interface FrameCapture
  extends Pick<FrameStats, 'totalNodes' | 'culledNodes' | 'drawCalls' | 'scenePictureMode' | 'scenePictureMissReason'> {
  readonly timestamp: number;
  readonly totalTimeMs: number;
  readonly cpuTimeMs: number;
  readonly gpuTimeMs: number;
  readonly scenePictureDrawTimeMs: number;
  readonly scenePictureRecordTimeMs: number;
  readonly flushTimeMs: number;
  readonly rootProfiles: readonly NodeProfile[];
}

/** Builds the tree of a capture while nodes begin and end. */
export class ProfileStack {
  readonly frameStart = performance.now();
  readonly roots: NodeProfile[] = [];
  readonly #open: NodeProfile[] = [];

  /** `drawCalls` is how many there have been until now. */
  begin({ id, name, type }: DesignNode, drawCalls: number, culled: boolean): void {
    const startTime = performance.now() - this.frameStart;
    const times = { startTime, endTime: startTime, selfTime: 0 };
    this.#open.push({ nodeId: id, name, type, ...times, depth: this.#open.length, drawCalls, culled, children: [] });
  }

  end(drawCalls: number): void {
    const profile = this.#open.pop();
    if (!profile) return;
    profile.endTime = performance.now() - this.frameStart;
    const inside = profile.children.reduce((sum, { startTime, endTime }) => sum + endTime - startTime, 0);
    profile.selfTime = profile.endTime - profile.startTime - inside;
    profile.drawCalls = drawCalls - profile.drawCalls;
    (this.#open.at(-1)?.children ?? this.roots).push(profile);
  }
}
