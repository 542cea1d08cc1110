import type { Page } from 'playwright';

/** One picture of the gallery, and the way to it. */
export interface Screen {
  /** Its sheet and its own name there. */
  name: `${string}/${string}`;
  /** Anna has eight projects and publications among others'; whoever is new finds an empty studio, and a guest hasn't signed in. */
  visitor?: 'new' | 'guest';
  /** Requests that are never answered, or refused: an address, behind a method such as "PUT" where others pass. */
  waits?: string;
  fails?: string;
  /** A page of the server's own, which speaks the language of its address. */
  path?: string;
  /** Buttons by their Russian names, or what else has to be done. */
  steps?: (string | ((page: Page) => Promise<unknown>))[];
}
