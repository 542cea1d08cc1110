/*
 * Checks that whatever was stored becomes a full, valid settings record.
 */
import { expect, test } from 'vitest';
import { defaultWorkspaceSettings, normalizeWorkspaceSettings } from './WorkspaceSettings';

// The last column lists just the differences from the defaults: 10 is cut to 4, while 0.3 stays,
// though it is no slider step.
test.each([
  ['nothing', null, {}],
  ['text', 'auto', {}],
  [
    'too much',
    { scrollSensitivity: 10, desktopTimelineHeight: 900.4 },
    { scrollSensitivity: 4, desktopTimelineHeight: 560 },
  ],
  ['unknown words', { layout: 'grid', scrollSensitivity: '2' }, {}],
  ['good values', { layout: 'stacked', scrollSensitivity: 0.3 }, { layout: 'stacked', scrollSensitivity: 0.3 }],
])('stored settings with %s are put right', (_, stored, changes) =>
  expect(normalizeWorkspaceSettings(stored)).toEqual({ ...defaultWorkspaceSettings, ...changes }),
);
