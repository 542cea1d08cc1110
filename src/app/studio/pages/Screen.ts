import { z } from 'zod';
import type { Studio } from '../Studio';
import { pageNames, type StudioState } from '../StudioState';
import { watchPlace } from './watchPlace';

/** What fills the window: a page, or a project or design that is open there. */
export type Screen = z.infer<typeof screenForm>;

export const screenForm = z.object({
  page: z.enum(pageNames),
  projectId: z.string().optional(),
  /** Names a shared project. */
  roomId: z.string().optional(),
  designId: z.string().optional(),
});

export function screenOf({ page, openWork, activeDesignId }: StudioState): Screen {
  if (openWork) return { page, projectId: openWork.project.id, roomId: openWork.roomId };
  return page === 'design' && activeDesignId ? { page, designId: activeDesignId } : { page };
}

/** Shows it again, as the account now has it. */
export async function showScreen(studio: Studio, { page, projectId, roomId, designId }: Screen): Promise<void> {
  const { projects, pages, store } = studio;
  if (roomId) return projects.openSharedProject(roomId);
  if (projectId) return projects.openProject({ id: projectId }, { hasStayed: watchPlace(studio) });
  if (studio.state.openWork) await projects.closeProject();
  await pages.showPage(page);
  if (studio.state.page === 'design') store.setState({ activeDesignId: designId ?? null });
}
