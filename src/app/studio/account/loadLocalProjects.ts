import { guestScope } from '../../device/LocalProjectRecord';
import type { AccountContext } from '../AccountContext';
import { conflictIdsOf } from '../library/showConflict';
import type { Studio } from '../Studio';

/** Lists the account's projects as this device holds them, unless the account changes meanwhile. */
export async function loadLocalProjects(studio: Studio, context: AccountContext): Promise<void> {
  const { refreshGeneration } = studio.state;
  const { device } = studio.services;
  for (;;) {
    const { projects } = studio.state;
    const records = await device.listLocalProjects(context.scope);
    const hasGuestProjects = !records.length && (await device.listLocalProjects(guestScope)).length > 0;
    if (!studio.account.isAccountCurrent(context) || studio.state.refreshGeneration !== refreshGeneration) return;
    // A project that was saved during the reading may be missing in what was read.
    if (studio.state.projects !== projects) continue;
    studio.store.setState({
      projects: records.map(({ project }) => project),
      areProjectsListed: true,
      hasGuestProjects,
      conflictIds: conflictIdsOf(records),
    });
    return;
  }
}
