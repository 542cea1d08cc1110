/*
 * Each entry disturbs one device's network or the server, and the walk picks an entry by its key.
 */
import type { Chance } from '#platform/testing';
import type { KillableServer } from '../startServer';
import type { Device } from './openDevice';

/** What happens around people. */
export const happenings: Record<string, (device: Device, server: KillableServer, chance: Chance) => unknown> = {
  'the wire breaks off': ({ network }) => network.cut(),
  'the network is gone': ({ network }) => {
    // New connections are refused from here on, while the cut ends those already open.
    network.isOpen = false;
    network.cut();
  },
  'the network is back': ({ network }) => network.recover(),
  'the network is slow': ({ network }, _, chance) => {
    network.delayMs = chance.pick([20, 100, 400]);
  },
  'the next answer is lost': ({ network }) => {
    network.losesAnswerTo = /^/;
  },
  'the server saves without a word': ({ network }) => {
    // A write still reaches the server, and only its answer gets lost.
    network.losesAnswerTo = /^PUT/;
  },
  'the server is killed': (_, server) => server.kill(),
  'the server starts': (_, server) => server.restart(),
};
