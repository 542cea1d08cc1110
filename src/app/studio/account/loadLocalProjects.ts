import type { AccountContext } from '../AccountContext';
import { conflictIdsOf } from '../library/conflictIdsOf';
import type { Studio } from '../Studio';

/** Lists the account's projects as this device holds them, unless the account changes meanwhile. */
export async function loadLocalProjects(studio: Studio, context: AccountContext): Promise<void> {
  const { refreshGeneration } = studio.state;
  for (;;) {
    const { projects } = studio.state;
    const records = await studio.services.device.listLocalProjects(context.scope);
    if (!studio.account.isAccountCurrent(context) || studio.state.refreshGeneration !== refreshGeneration) return;
    // A project that was saved during the reading may be missing in what was read.
    if (studio.state.projects !== projects) continue;
    studio.store.setState({
      projects: records.map(({ project }) => project),
      areProjectsListed: true,
      conflictIds: conflictIdsOf(records),
    });
    return;
  }
}
