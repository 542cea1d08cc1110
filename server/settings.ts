import { resolve } from 'node:path';

export type Settings = typeof settings;

/** What the person who runs the studio may set, each by an environment variable. */
export const settings = {
  /** The address that the studio listens on. `0.0.0.0` opens it to the network. */
  host: process.env.FRESTOVANE_HOST ?? '127.0.0.1',
  /** 0 takes any free port. */
  port: Number(process.env.FRESTOVANE_PORT ?? 4600),
  /** The one folder that holds all data. */
  dataFolder: resolve(process.env.FRESTOVANE_DATA ?? 'data'),
  /** Other origins whose pages may use this server, like "https://studio.example". */
  origins: listFrom(process.env.FRESTOVANE_ORIGINS),
  /** Networks in which many people sit behind an address, like "203.0.113.0/24" (`createParties`). */
  sharedNetworks: listFrom(process.env.FRESTOVANE_SHARED_NETWORKS),
  /** Whether publications wait until somebody approves them. */
  needsReview: process.env.FRESTOVANE_REVIEW === '1',
  /** Where the assistant's providers answer; their own addresses when empty. */
  openaiAddress: process.env.FRESTOVANE_OPENAI ?? '',
  anthropicAddress: process.env.FRESTOVANE_ANTHROPIC ?? '',
  /** Whether tests may disturb the server's answers and sign in without a password. */
  hasTestSwitches: process.env.FRESTOVANE_TEST_SWITCHES === '1',
};

if (settings.hasTestSwitches && settings.host !== '127.0.0.1')
  throw new Error('Test switches are for this machine only.');

function listFrom(text = ''): string[] {
  return text.split(/[\s,]+/).filter(Boolean);
}
