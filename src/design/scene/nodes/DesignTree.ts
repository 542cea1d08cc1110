import type { DesignNode } from './DesignNode';

/** As much of a document as finding one's way among its nodes takes. */
export interface DesignTree {
  readonly rootId: string;
  readonly nodes: Pick<ReadonlyMap<string, DesignNode>, 'get'>;
}
