import { NodeMetadataKeys } from '#design/scene';
import { guidToString, referenceToString } from '../identifiers/figGuid';
import { readRecordMetadata } from '../reading/readRecordMetadata';
import type { ComponentPropAssignment, NodeChange } from '../schema/FigRecords';
import type { AssignmentDiagnostic } from './ExpansionOptions';

/** The instance that says something about a layer inside it. */
export interface OverrideOwner {
  readonly id: string;
  /** How deep it lies: what a lower rank says wins. */
  readonly rank: number;
  mainComponentId: string | null;
  readonly unresolved: AssignmentDiagnostic[];
}

/** Another component, or other choices, for an instance that lies inside another one. */
export interface OverrideEntry {
  readonly owner: OverrideOwner;
  readonly declaredPath: readonly string[];
  /** What is left of it on the way down. */
  readonly path: readonly string[];
  readonly swap: string | undefined;
  /** Whether the swap also counts where the component has a frame by now. Other programs leave such words behind without meaning them. */
  readonly isForFrame?: boolean;
  readonly assignments: readonly ComponentPropAssignment[];
  /** Components that were swapped out on the way: what was meant for their layers is void. */
  readonly boundary?: { readonly replaced: ReadonlySet<string>; readonly path: readonly string[] };
}

/** Other fields for a layer inside an instance. */
export interface FieldOverride {
  readonly path: readonly string[];
  readonly fields: NodeChange;
}

/** What decides which layers an instance has comes first; what only changes fields waits until they are there. */
export function splitSymbolOverrides(
  { symbolData }: NodeChange,
  owner: OverrideOwner,
): { readonly structural: readonly OverrideEntry[]; readonly claims: readonly FieldOverride[] } {
  const structural: OverrideEntry[] = [];
  const claims: FieldOverride[] = [];
  for (const {
    guidPath,
    overriddenSymbolID,
    componentPropAssignments = [],
    ...fields
  } of symbolData?.symbolOverrides ?? []) {
    const path = pathOf(guidPath);
    if (!path.length) continue;
    const swap = referenceToString(overriddenSymbolID);
    if (swap || componentPropAssignments.length)
      structural.push({
        owner,
        declaredPath: path,
        path,
        swap,
        isForFrame: readRecordMetadata(fields, NodeMetadataKeys.overriddenFields)?.includes('componentId') ?? false,
        assignments: componentPropAssignments,
      });
    if (Object.keys(fields).length) claims.push({ path, fields });
  }
  return { structural, claims };
}

export function pathOf(guidPath: NodeChange['guidPath']): readonly string[] {
  return (guidPath?.guids ?? []).map(guidToString);
}
