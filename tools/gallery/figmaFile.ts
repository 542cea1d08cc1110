/** A card as the plugin for Figma sends it. */
export const figmaFile = Buffer.from(
  JSON.stringify({
    format: 'frestovane-figma',
    schemaVersion: 1,
    name: 'Открытка',
    width: 320,
    height: 320,
    svg: `<svg width="320" height="320" viewBox="0 0 320 320" fill="none" xmlns="http://www.w3.org/2000/svg">
      <rect width="320" height="320" rx="32" fill="#ffd8b8"/><circle cx="160" cy="150" r="80" fill="#ff7a59"/>
      <g id="Подпись"><rect x="60" y="260" width="200" height="16" rx="8" fill="#7a3b2c"/></g></svg>`,
    warnings: ['Тень пропущена'],
  }),
);
