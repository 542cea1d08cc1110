import { parseDesignBytes } from '#design/formats';
import type { Comparison } from './Comparison';
import { largeDesignFile } from './largeDesignFile';
import { longestPause } from './longestPause';

const file = largeDesignFile();
const { nodes } = await parseDesignBytes(file);

export default [
  {
    what: 'longest pause of the page while a .fig file of 10,000 layers opens beside it',
    run: () => parseDesignBytes(file),
    time: longestPause,
    reference: { what: 'copy the design once with structuredClone', run: () => structuredClone(nodes) },
    goal: 0.5,
  },
] satisfies Comparison[];
