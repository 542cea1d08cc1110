import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import svg2ttf from 'svg2ttf';
import svgpath from 'svgpath';
import { projectFolder } from './packages.js';

// Makes the icon font from its drawings: `node tools/iconFont.js` after a glyph was changed or added.
const folder = `${projectFolder}src/platform/navigation/`;

/** @type {Record<string, string>} */
const codes = JSON.parse(readFileSync(`${folder}glyphCodes.json`, 'utf8'));

for (const face of ['regular', 'filled']) {
  const glyphs = readdirSync(`${folder}glyphs/${face}`).map((file) => {
    const name = file.replace('.svg', '');
    return `<glyph glyph-name="${name}" unicode="&#x${codes[name]};" d="${outline(`${face}/${file}`)}"/>`;
  });
  const font = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="icons-${face}" horiz-adv-x="1024">
    <font-face font-family="Vux Kit Icons" units-per-em="1024" ascent="1024" descent="0"/>
    <missing-glyph/>${glyphs.join('')}</font></defs></svg>`;
  const { buffer } = svg2ttf(font, { ts: 0, copyright: 'Drawings after Phosphor Icons, MIT License' });
  writeFileSync(`${folder}glyphs/${face}.ttf`, buffer);
  console.log(`${face}.ttf: ${glyphs.length} glyphs, ${buffer.length} bytes`);
}

/**
 * A drawing's path in the font's units, where y grows upwards.
 * @param {string} file
 */
function outline(file) {
  const [, path] = /** @type {RegExpExecArray} */ (
    / d="([^"]+)"/.exec(readFileSync(`${folder}glyphs/${file}`, 'utf8'))
  );
  return svgpath(path).scale(4, -4).translate(0, 1024).toString();
}
