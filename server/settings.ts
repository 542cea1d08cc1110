import { resolve } from 'node:path';

/** What the person who runs the studio may set, each by an environment variable. */
export const settings = {
  /** The address that the studio listens on. `0.0.0.0` opens it to the network. */
  host: process.env.FRESTOVANE_HOST ?? '127.0.0.1',
  /** 0 takes any free port. */
  port: Number(process.env.FRESTOVANE_PORT ?? 4600),
  /** The one folder that holds all data. */
  dataFolder: resolve(process.env.FRESTOVANE_DATA ?? 'data'),
};
