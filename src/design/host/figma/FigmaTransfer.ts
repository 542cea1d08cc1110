/*
 * Checks a Figma transfer, whether it comes as a file's text or in the fragment of an address, and
 * throws a message in Russian at the first rule that is broken. The parser goes from the whole to
 * the parts: size, JSON, the set of fields, then each value. The link reader undoes the percent
 * encoding and runs the same parser over the result, so both ways in keep the same rules.
 */
import { isIntegerWithin, isLargerThan, isRecord } from '#basics';
import { deployment } from '#platform';
import { hasExactKeys } from '../cloud/hasExactKeys';
import { isBoundedText } from '../isBoundedText';

/** One frame from Figma, as its plugin writes it. */
export interface FigmaTransfer {
  format: 'frestovane-figma';
  schemaVersion: 1;
  name: string;
  /** Pixels. */
  width: number;
  height: number;
  svg: string;
  /** What the plugin had to leave out. */
  warnings: string[];
}

const fields = ['format', 'schemaVersion', 'name', 'width', 'height', 'svg', 'warnings'] as const;

export function parseFigmaTransfer(text: string): FigmaTransfer {
  // Measured before `JSON.parse`, so that an oversized text is never parsed.
  if (isLargerThan(text, 3_000_000))
    throw new Error('Файл Figma слишком большой: максимум 3 МБ. Экспортируйте меньший фрейм.');
  const value = readJson(text);
  if (!isRecord(value)) throw new Error('Некорректный файл Figma → Vux.');
  if (!hasExactKeys(value, fields) || value.format !== 'frestovane-figma' || value.schemaVersion !== 1)
    throw new Error('Нужен файл Figma → Vux версии 1 (.vuxfigma.json).');
  const { name, width, height, svg, warnings } = value;
  if (!isBoundedText(name, 100)) throw new Error('Имя проекта Figma должно содержать от 1 до 100 символов.');
  // The same range that `wholeSide` clamps to in the plugin, so what the plugin writes passes
  // here.
  if (!isIntegerWithin(width, 16, 4096) || !isIntegerWithin(height, 16, 4096))
    throw new Error('Холст Figma должен иметь целые размеры от 16 до 4096 пикселей.');
  if (typeof svg !== 'string' || !svg.trim() || isLargerThan(svg, 2_000_000))
    throw new Error('SVG в файле Figma пуст или превышает 2 МБ.');
  if (/<!(?:DOCTYPE|ENTITY)/i.test(svg)) throw new Error('Объявления XML и внешние сущности запрещены.');
  // `makeTransfer` keeps at most 100 warnings, and `simplifyNode` cuts layer names to 150
  // characters, which leaves its sentences well under 500.
  if (!Array.isArray(warnings) || warnings.length > 100 || !warnings.every((warning) => isBoundedText(warning, 500)))
    throw new Error('Некорректный список предупреждений Figma.');
  return { format: value.format, schemaVersion: 1, name: name.trim(), width, height, svg, warnings };
}

/** The transfer's text in the fragment of the studio's address; nothing when that holds something else. */
export function readFigmaTransferLink(fragment: string): string | undefined {
  if (!fragment.startsWith(linkStart)) return;
  // Counts the text while still encoded: a Cyrillic letter takes six characters there, such as
  // %D0%9A.
  if (deployment.publicAddress.length + 1 + fragment.length > longestLink)
    throw new Error('Передача по ссылке слишком большая. Используйте файл .vuxfigma.json.');
  const text = decoded(fragment.slice(linkStart.length));
  // Called only for what it throws; the caller gets the text, not the parsed transfer.
  parseFigmaTransfer(text);
  return text;
}

const linkStart = '#vux-figma=';
const longestLink = 32_768;

function decoded(text: string): string {
  try {
    // Throws a URIError at a broken escape, such as a lone % at the end of a link that was cut
    // off.
    return decodeURIComponent(text);
  } catch {
    throw new Error('Ссылка Figma → Vux повреждена. Скачайте .vuxfigma.json заново.');
  }
}

function readJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    throw new Error('Не удалось прочитать .vuxfigma.json.');
  }
}
