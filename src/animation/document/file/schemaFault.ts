import { z } from 'zod';

/** The first thing that the strict check found wrong, and where. Its own message lists everything as JSON, which nobody reads. */
export function schemaFault(failure: unknown): string {
  const [issue] = failure instanceof z.ZodError ? failure.issues : [];
  if (!issue) throw failure;
  return [issue.path.join('.'), issue.message].filter(Boolean).join(': ').slice(0, 160);
}
