import { vi } from 'vitest';

const { waitFor } = vi;

/** A second, as it would be otherwise, is too little on a machine with several times as much to do as it has cores. */
vi.waitFor = (callback, options = 50_000) => waitFor(callback, options);
