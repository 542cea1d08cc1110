import { z } from 'zod';
import { parseProjectSchema } from './parseProjectSchema';

/** The first thing that the strict check finds wrong with a project, and where. Its error lists everything as JSON, which nobody reads. */
export function schemaFault(project: unknown): string | undefined {
  try {
    parseProjectSchema(project);
    return undefined;
  } catch (failure) {
    const [issue] = failure instanceof z.ZodError ? failure.issues : [];
    if (!issue) throw failure;
    return [issue.path.join('.'), issue.message].filter(Boolean).join(': ').slice(0, 160);
  }
}
