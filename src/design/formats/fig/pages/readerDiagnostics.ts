import type { ReadingOptions } from '../assembly/ReaderState';

/** Something that a file speaks of and doesn't have. */
export interface ReaderDiagnostic {
  readonly kind: 'property' | 'assignment' | 'binding' | 'component' | 'slot-content';
  readonly diagnostic: unknown;
}

/** Reads pages whatever the file lacks, and notes that, each thing once. */
export function readerDiagnosticOptions(diagnostics: ReaderDiagnostic[]): ReadingOptions {
  const known = new Set(diagnostics.map((entry) => JSON.stringify(entry)));
  const note = (kind: ReaderDiagnostic['kind']) => (diagnostic: unknown) => {
    const text = JSON.stringify({ kind, diagnostic });
    if (known.has(text)) return;
    known.add(text);
    diagnostics.push({ kind, diagnostic });
  };
  return {
    derivedBounds: true,
    onUnresolvedProperty: note('property'),
    onUnresolvedAssignment: note('assignment'),
    onUnresolvedBinding: note('binding'),
    onMissingComponent: note('component'),
    onMissingSlotContent: note('slot-content'),
  };
}
