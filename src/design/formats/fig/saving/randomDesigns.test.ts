import { expect, test } from 'vitest';
import { createRandomDesign } from '../../testing/createRandomDesign';
import { designDifferences } from '../../testing/designDifferences';
import { readDesign } from '../import/readDesign';
import { serializeDesign } from './serializeDesign';

/** Files set texts and have sizes for pages; ids of chosen components change. */
const changing = /^Page 1: |: (?:derived|componentPropertyAssignments)/;

// Each of these had a swap or a choice at some depth that came back otherwise, or was lost when the components were next edited.
test.each([65, 89, 120, 224, 268, 274, 289, 303, 332, 356, 358, 397, 2031, 2164, 2354, 2917])(
  'instances in instances come back as they were saved, however often (design %i)',
  async (seed) => {
    const graph = createRandomDesign(seed);
    const lostFields: string[] = [];
    const onLost = (field: string) => void lostFields.push(field);
    const opened = readDesign(await serializeDesign(graph, { onLost })).graph;
    expect(lostFields.filter((each) => !changing.test(each))).toEqual([]);
    expect(designDifferences(graph, opened).filter((each) => !changing.test(each))).toEqual([]);
    expect(designDifferences(opened, readDesign(await serializeDesign(opened)).graph)).toEqual([]);
    const components = [...opened.getAllNodes()].filter(({ type }) => type === 'COMPONENT');
    opened.syncInstancesTogether(components.map(({ id }) => id));
    expect(designDifferences(graph, opened).filter((each) => !changing.test(each))).toEqual([]);
  },
);
