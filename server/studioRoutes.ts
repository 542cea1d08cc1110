/*
 * Builds the stores and rules that request handlers share, and joins the routes of all areas into
 * one list. Each store is made once and handed to whoever needs it, so that the routes for works
 * and those for statistics go by the same `statistics` object. The order of creation follows what
 * each needs: publications take the approval rule, and collaboration takes the blocked authors and
 * the project shelf. The caller gets the list along with the `end` function of collaboration.
 */
import { accountRoutes } from './accounts/accountRoutes';
import type { Handoffs } from './accounts/handoffs';
import { profileRoutes } from './accounts/profileRoutes';
import type { Sessions } from './accounts/sessions';
import { assistantRoutes } from './assistant/assistantRoutes';
import { createCollaboration } from './collaboration/createCollaboration';
import { createApprovalRule } from './community/approvalRule';
import { createBlockedAuthors } from './community/blockedAuthors';
import { moderationRoutes } from './community/moderationRoutes';
import { createPublications } from './community/publications';
import { createStatistics } from './community/statistics';
import { statisticsRoutes } from './community/statisticsRoutes';
import { workRoutes } from './community/workRoutes';
import type { Database } from './database/openDatabase';
import { designRoutes } from './designs/designRoutes';
import { kitRoutes } from './kits/kitRoutes';
import { packageRoutes } from './packages/packageRoutes';
import { projectRoutes } from './projects/projectRoutes';
import { createProjectShelf } from './projects/projectShelf';
import type { Settings } from './settings';
import { syncRoutes } from './sync/syncRoutes';

/**
 * A field added here that `studioRoutes` doesn't take out by name ends up in `addresses`, and so
 * goes to the assistant's routes.
 */
interface StudioData extends Pick<Settings, 'needsReview' | 'openaiAddress' | 'anthropicAddress'> {
  database: Database;
  sessions: Sessions;
  handoffs: Handoffs;
}

/** The table of all requests that the studio makes. */
export function studioRoutes({ database, sessions, handoffs, needsReview, ...addresses }: StudioData) {
  const projects = createProjectShelf(database);
  const mustWait = createApprovalRule(database, needsReview);
  const publications = createPublications(database, mustWait);
  const statistics = createStatistics(database);
  const blockedAuthors = createBlockedAuthors(database);
  const collaboration = createCollaboration(database, sessions, blockedAuthors, projects);

  // Collaboration has to exist before this list, as the account and work routes take functions
  // from it.
  const routes = [
    ...accountRoutes(database, handoffs, mustWait, collaboration.leaveCopies),
    ...profileRoutes(database),
    ...syncRoutes(database),
    ...projectRoutes(projects),
    ...designRoutes(database),
    ...workRoutes(publications, projects, collaboration.projectFor, statistics),
    ...packageRoutes(publications),
    ...kitRoutes(publications),
    ...moderationRoutes(database, publications, blockedAuthors),
    ...statisticsRoutes(publications, statistics),
    ...collaboration.routes,
    ...assistantRoutes(addresses),
  ];
  return { routes, end: collaboration.end };
}
