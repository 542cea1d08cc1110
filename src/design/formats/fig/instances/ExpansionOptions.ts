/** What happens where a file is incomplete. Without an answer to a case, it is an error. */
export interface ExpansionOptions {
  /** Takes over the places and sizes that the file's own program has worked out for the layers of instances. */
  readonly derivedBounds?: boolean;
  readonly onUnresolvedProperty?: (diagnostic: PathDiagnostic) => void;
  readonly onUnresolvedAssignment?: (diagnostic: AssignmentDiagnostic) => void;
  readonly onMissingComponent?: (missing: { readonly ownerId: string; readonly componentId: string }) => void;
  readonly onMissingSlotContent?: (missing: { readonly slotId: string; readonly slotContentId: string }) => void;
}

/** An instance speaks of a layer that it doesn't have, or has more than once. */
export interface PathDiagnostic {
  readonly ownerId: string;
  readonly mainComponentId: string | null;
  readonly path: readonly string[];
  readonly reason: 'missing-target' | 'ambiguous-target';
}

export interface AssignmentDiagnostic extends PathDiagnostic {
  readonly assignments: readonly unknown[];
}

export class InstancePathError extends Error {
  override readonly name = 'InstancePathError';
  readonly diagnostic: PathDiagnostic;

  constructor(diagnostic: PathDiagnostic, { segment, count }: SegmentFailure) {
    const { ownerId, path } = diagnostic;
    super(
      `Override declared by ${ownerId}, path [${path.join(', ')}]: Expected one instance-path target for ${segment}; found ${count}`,
    );
    this.diagnostic = diagnostic;
  }
}

/** Where on a path not exactly one layer was found. */
export interface SegmentFailure {
  readonly segment: string;
  readonly count: number;
}

export function diagnosticOf(
  ownerId: string,
  mainComponentId: string | null,
  path: readonly string[],
  { count }: SegmentFailure,
) {
  return { ownerId, mainComponentId, path, reason: count ? 'ambiguous-target' : 'missing-target' } as const;
}
