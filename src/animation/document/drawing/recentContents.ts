import { projectSize } from '../checks/projectSize';
import type { AnimationProject } from '../project/AnimationProject';
import type { ProjectSummary } from '../project/ProjectSummary';

/** Keeps a project that shows, so that its picture is there at once when it comes back. */
export function rememberContent(content: AnimationProject): void {
  const size = projectSize(content);
  recent.delete(content.id);
  recent.set(content.id, { content, size });
  let sum = 0;
  for (const [id, { size }] of [...recent].reverse()) {
    sum += size;
    if (sum > mostBytes) recent.delete(id);
  }
}

/** The very state of a project that a list speaks of, if that was shown lately. */
export function recentContent({
  id,
  updatedAt,
}: Pick<ProjectSummary, 'id' | 'updatedAt'>): AnimationProject | undefined {
  const content = recent.get(id)?.content;
  return content?.updatedAt === updatedAt ? content : undefined;
}

/** By their ids; those shown last stand last. */
const recent = new Map<string, { content: AnimationProject; size: number }>();

/** What all of them may take together. */
const mostBytes = 24_000_000;
