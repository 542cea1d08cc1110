/*
 * Feeds weightsOf small pieces of source text and compares the weights that it finds for the star
 * icon.
 */
import { expect, test } from 'vitest';
import { weightsOf } from './iconsPlugin.js';

/**
 * Stands before each case: the star is imported on one line and across several, and neither may
 * count as handing it on.
 */
const imports = `import { StarIcon } from 'icons';\nimport {\n  MoonIcon,\n  StarIcon,\n} from 'icons';\n`;

test.each([
  ['shown as it is', '<StarIcon size={20} />; <MoonIcon weight="fill" />', ['regular']],
  [
    'filled when chosen',
    `<StarIcon onClick={() => choose()} weight={isChosen ? 'fill' : 'regular'} />`,
    ['regular', 'fill'],
  ],
  ['shown in two places', '<StarIcon weight="fill" />; <StarIcon weight="bold" />', ['regular', 'fill', 'bold']],
  ['handed on', `const tool = { icon: StarIcon };\nimport next from 'next';`, ['regular', 'fill', 'bold']],
])('an icon that is %s keeps the weights for it', (_, code, weights) => {
  expect(weightsOf('Star', imports + code)).toEqual(weights);
});
