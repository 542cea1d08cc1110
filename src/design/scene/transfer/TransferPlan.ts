import type { CopiedNodeFields } from '../nodes/cloneNodeFields';
import type { DesignNodeType } from '../nodes/DesignNodeType';
import type { Variable } from '../variables/Variable';
import type { VariableCollection } from '../variables/VariableCollection';

/**
 * Nodes with all they depend on, ready to be added to one document: their ids are new there, and they refer only to each other. A plan is
 * a value of its own and shares nothing with any document.
 */
export interface TransferPlan {
  /** New ids by those in the source. */
  readonly nodeIds: Readonly<Record<string, string>>;
  readonly rootIds: readonly string[];
  /** Hidden pages with the components that the roots need. */
  readonly dependencyPageIds: readonly string[];
  /** Each before what it holds. */
  readonly nodes: readonly PlannedNode[];
  readonly collections: readonly VariableCollection[];
  readonly variables: readonly Variable[];
  /** Mode ids by collection. */
  readonly activeModes: Readonly<Record<string, string>>;
  readonly images: Readonly<Record<string, Uint8Array>>;
}

export interface PlannedNode {
  readonly id: string;
  readonly type: DesignNodeType;
  readonly parentId: string;
  readonly props: CopiedNodeFields;
}
