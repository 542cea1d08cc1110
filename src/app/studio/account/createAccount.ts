import { attempt } from '../failures';
import type { AccountOperations, Studio } from '../Studio';
import { accountOrigin } from './accountOrigin';
import { changeProfile } from './changeProfile';
import { connectServer } from './connectServer';
import { createActivityCheck } from './createActivityCheck';
import { createSignIn } from './createSignIn';
import { deleteAccount } from './deleteAccount';
import { loadLocalProjects } from './loadLocalProjects';
import { logOut } from './logOut';
import { refreshAccount } from './refreshAccount';
import { signInProviders } from './signInProviders';
import { clearAccountLists } from './switchAccount';

export function createAccount(studio: Studio): AccountOperations {
  const { store, services } = studio;
  return {
    ...createSignIn(studio),
    isAccountCurrent: ({ origin, scope, epoch }) => {
      const { account } = studio.state;
      return account.scope === scope && account.epoch === epoch && accountOrigin(services) === origin;
    },
    watchAccount: () => {
      const { account } = studio.state;
      return () => studio.account.isAccountCurrent(account) && studio.state.account.user?.id === account.user?.id;
    },
    signInProviders: (config) => signInProviders(services.host, config),
    logOut: () => attempt(studio, () => logOut(studio)),
    typeServerAddress: (serverAddress) => store.setState({ serverAddress }),
    connectServer: () => attempt(studio, () => connectServer(studio)),
    onDelete: (userId) => deleteAccount(studio, userId),
    onUserChanged: (user) => changeProfile(studio, user),
    refreshAccount: () => refreshAccount(studio),
    checkAccountActivity: createActivityCheck(studio),
    clearAccountLists: () => clearAccountLists(studio),
    loadLocalProjects: (context) => loadLocalProjects(studio, context),
  };
}
