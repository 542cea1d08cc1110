/*
 * Starts the studio's background work and returns one function that stops it. Each starter gives
 * back its own ending, and these are collected in a list and called in the order of starting. The
 * small watchers further down give `watchState` the values to watch and an action that gets the
 * state. Preferences go the other way, from the platform out to the host shell.
 */
import { getPreferences, listen, offerRoom, subscribePreferences } from '#platform';
import { followAccount } from './account/followAccount';
import { followAddons } from './addons/followAddons';
import { watchWorks } from './community/watchWorks';
import { answerHost } from './pages/answerHost';
import { followHistory } from './pages/followHistory';
import { followLinks } from './pages/followLinks';
import { followUpdates } from './pages/followUpdates';
import { followOtherWindows } from './projects/followOtherWindows';
import type { Studio } from './Studio';
import { watchState } from './watchState';

/** Sets everything going that the studio does by itself. The result ends it. */
export function startStudio(studio: Studio): () => void {
  offerRoom((scope) => studio.library.makeRoom(scope));
  // The entries run from top to bottom, so `expectUser` and the library's own followers are in
  // place before `followAccount` begins.
  const endings = [
    sharePreferences(studio),
    hideNotices(studio),
    forgetPluginRequests(studio),
    expectUser(studio),
    followLinks(studio),
    followAddons(studio),
    answerHost(studio),
    followHistory(studio),
    followUpdates(studio),
    watchWorks(studio),
    studio.library.keepInSync(),
    studio.library.keepRenewed(),
    studio.library.followRests(),
    studio.library.followGuestDesigns(),
    followAccount(studio),
    followOtherWindows(studio),
    listen(studio.services.surroundings.events, {
      pagehide: studio.projects.keepUnsavedWork,
      'frestovane-edits-wait': ({ detail }) => studio.pages.notify(editsWait(detail.title)),
    }),
  ];
  // An ending must not throw, or those after it in the list would not run.
  return () => {
    for (const end of endings) end();
  };
}

const editsWait = (title: string) =>
  `Последние правки в «${title}» ждут на этом устройстве, пока там не появится место. Освободите его и откройте студию снова.`;

/** Tells the host shell the preferences, now, after each change and whenever its bridge is new. */
function sharePreferences(studio: Studio): () => void {
  // The preferences are read at each call, so a shell that becomes ready late gets the current
  // ones.
  const share = () => void studio.services.host.setPreferences(getPreferences()).catch(() => {}); // a shell that doesn’t know them has its own
  share();
  const endings = [
    subscribePreferences(share),
    listen(studio.services.surroundings.events, { 'brindlarc-native-ready': share }),
  ];
  return () => {
    for (const end of endings) end();
  };
}

/** A plugin's link was meant for the account that followed it. */
function forgetPluginRequests({ store, community }: Studio): () => void {
  // Only the user's id and the origin are watched, so a reloaded user object with the same id
  // doesn't drop a request that still waits.
  return watchState(
    { store },
    ({ account }) => [account.user?.id, account.origin],
    () => {
      community.pluginShown();
    },
  );
}

function expectUser(studio: Studio): () => void {
  return watchState(
    studio,
    ({ account }) => [account],
    ({ account }) => void studio.services.server.expectUser(account.user?.id),
  );
}

const noticeMs = 6500;

/**
 * The number is watched and not the text, so the same words under a new number get their full time
 * again. The timer's cancel function goes back to `watchState`; an empty notice starts no timer.
 */
function hideNotices(studio: Studio): () => void {
  return watchState(
    studio,
    ({ noticeNumber }) => [noticeNumber],
    ({ notice }) => (notice ? studio.services.clock.after(noticeMs, studio.pages.hideNotice) : undefined),
  );
}
