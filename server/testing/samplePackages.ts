/** The smallest packages that devices can read. */
export const samplePlugin = {
  format: 'frestovane-plugin',
  apiVersion: 1,
  id: 'lines',
  name: 'Линии',
  description: 'Рисует линии',
  author: 'Анна',
  version: '1',
  commands: [{ id: 'draw', name: 'Нарисовать' }],
  code: 'vux.onCommand(() => {})',
};

/**
 * The lists of shapes and effect presets are there but empty; all that the pack brings is one
 * motion preset, given by its name alone.
 */
export const samplePack = {
  schemaVersion: 1,
  metadata: { id: 'cats', name: 'Коты', description: 'Хвосты и уши', author: 'Анна', version: '1.0.0' },
  shapes: [],
  effectPresets: [],
  motionPresets: ['pulse'],
};
