import { detailOf, failureMessage, listen } from '#platform';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import { watchState } from '../watchState';
import { readCachedProfile } from './cachedProfile';
import { handleAuthChanged } from './signedIn';
import { returnToPlace } from './signInPlace';

/** Finds out who is signed in, now and whenever that may have changed. The result ends that. */
export function followAccount(studio: Studio): () => void {
  const { account, pages, services } = studio;
  const { checkAccountActivity } = account;
  let laterChecks: (() => void)[] = [];

  /** The shell or the browser may learn of a sign-in a moment after the page shows again. */
  function checkRepeatedly(): void {
    cancelLaterChecks();
    checkAccountActivity();
    const delays = studio.state.account.user ? [1500] : [1500, 4500];
    laterChecks = delays.map((delayMs) => services.clock.after(delayMs, checkAccountActivity));
  }

  function cancelLaterChecks(): void {
    for (const cancel of laterChecks) cancel();
  }

  const tellStorageFailure = (failure: unknown) => {
    const storageFailure = failureMessage(failure, 'Не удалось открыть хранилище устройства.');
    studio.store.setState({ areProjectsListed: true, isReopening: false, storageFailure });
    pages.notify(storageFailure);
  };
  account.refreshAccount().catch(tellStorageFailure);
  // A check may ask anew before that has its answer, and until then nobody knows whose place it is.
  const endReturn = watchState(
    studio,
    ({ completedGeneration }) => [completedGeneration > 0],
    ({ completedGeneration }) => {
      if (completedGeneration > 0) returnToPlace(studio);
      return undefined;
    },
  );
  // What the device holds can show before the server has answered.
  account.loadLocalProjects(studio.state.account).catch(tellStorageFailure);
  const endListening = listen(studio.services.surroundings.events, {
    'brindlarc-native-ready': checkAccountActivity,
    focus: checkAccountActivity,
    online: checkAccountActivity,
    visibilitychange: checkAccountActivity,
    'brindlarc-native-active': checkRepeatedly,
    storage() {
      const { user, origin } = studio.state.account;
      // Whoever signs out in another window leaves nothing of theirs open in this one.
      if (user && readCachedProfile(services.storage, origin)?.id !== user.id) attempt(studio, account.refreshAccount);
    },
    pageshow(event) {
      // The browser kept the page while the user was on the server's sign-in page, and came back without a sign-in.
      if ('persisted' in event && event.persisted) {
        account.cancelSignIn();
        returnToPlace(studio);
      }
      checkRepeatedly();
    },
    'brindlarc-auth-changed': (event) => handleAuthChanged(studio, detailOf(event)),
    'brindlarc-auth-error'(event) {
      const { message } = detailOf(event);
      if (typeof message !== 'string') return;
      studio.store.setState(({ signIn }) => ({ signIn: { ...signIn, error: message } }));
      pages.notify(message);
    },
  });
  return () => {
    endReturn();
    endListening();
    cancelLaterChecks();
  };
}
