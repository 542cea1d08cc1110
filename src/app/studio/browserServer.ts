/*
 * Puts the cloud requests, the session functions and the connection's own functions behind the one
 * `Server` type. The spread comes first, so that a member named below it takes the place of a
 * request with the same name, as `toggleSavedWork` does.
 */
import * as cloudRequests from '#cloud';
import {
  fetchApi,
  hasEndedSession,
  loadServerConfig,
  secondsInCloud,
  sentBytes,
  serverAbilities,
  serverConnection,
  serverOrigin,
  setServerAddress,
} from '#platform';
import {
  deleteAccount,
  loadSessionUser,
  signInWithEmail,
  signInWithProvider,
  signInWithTelegram,
  signOut,
} from '../signIn/signIn';
import type { Server } from './StudioServices';

/** The server that the page is connected to. */
export const browserServer: Server = {
  ...cloudRequests,
  deleteAccount,
  expectUser(userId) {
    serverConnection().userId = userId;
  },
  fetchApi,
  hasEndedSession,
  loadServerConfig,
  loadSessionUser,
  secondsInCloud,
  sentBytes,
  serverAbilities,
  serverOrigin,
  setServerAddress,
  signIn(provider, signal) {
    if (provider === 'email') return signInWithEmail(signal);
    // Telegram's way takes no signal, so an abort reaches only the other two.
    return provider === 'telegram' ? signInWithTelegram() : signInWithProvider(provider, signal);
  },
  signOut,
  // The feed itself asks without this, since it shows its own answers.
  toggleSavedWork: (id, saved) => cloudRequests.changesFeed(cloudRequests.toggleSavedWork(id, saved)),
};
