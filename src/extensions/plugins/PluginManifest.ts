import { failureMessage, translate } from '#platform';
import { type FieldRules, wrongField } from './wrongField';

/** A script with commands for the editor, as its file has it. */
export interface PluginManifest {
  readonly format: 'frestovane-plugin';
  readonly apiVersion: 1;
  readonly id: string;
  readonly name: string;
  readonly description: string;
  readonly author: string;
  /** Any text. */
  readonly version: string;
  readonly commands: readonly PluginCommand[];
  readonly code: string;
}

export interface PluginCommand {
  readonly id: string;
  readonly name: string;
}

/** What names plugins, packs and what is in them. */
export const pluginIdPattern = /^[a-z\d][\w.-]{0,79}$/i;

export const isPluginId = (value: unknown): value is string => typeof value === 'string' && pluginIdPattern.test(value);

/** A text in which something is to be read. */
export function isFilledText(value: unknown, longest: number): value is string {
  return typeof value === 'string' && value.trim() !== '' && value.length <= longest;
}

const mostCommands = 16;

/** What a plugin's file has to have for the studio, and for those who choose it. No other field can be in it. */
const formFields: FieldRules = {
  format: (value) => value === 'frestovane-plugin',
  apiVersion: (value) => value === 1,
  id: isPluginId,
  commands: (value) => Array.isArray(value) && value.length >= 1 && value.length <= mostCommands,
  code: (value) => isFilledText(value, 200_000),
};
const wordFields: FieldRules = {
  name: (value) => isFilledText(value, 80),
  description: (value) => isFilledText(value, 600),
  author: (value) => isFilledText(value, 80),
  version: (value) => isFilledText(value, 80),
};
const commandFields: FieldRules = { id: isPluginId, name: (value) => isFilledText(value, 80) };

/** Reads a plugin's file, or says why it can't be one; the error's cause names the field. Nothing of it runs here. */
export function parsePluginManifest(text: string): PluginManifest {
  if (text.length > 256_000) throw new Error('Плагин больше 256 КБ.');
  const value = readJson(text);
  const manifest = value as PluginManifest; // what follows looks at every field
  const form = wrongField(value, formFields, { ...formFields, ...wordFields });
  if (form !== undefined)
    throw new Error('Выберите функциональный плагин .vuxextension.json с API версии 1.', { cause: form });
  const words = wrongField(value, wordFields, manifest);
  if (words !== undefined) throw new Error('Некорректные сведения о плагине.', { cause: words });
  const ids = new Set<unknown>();
  for (const [k, command] of manifest.commands.entries()) {
    const field = wrongField(command, commandFields) ?? (ids.has(command.id) ? 'id' : undefined);
    if (field !== undefined)
      throw new Error('Некорректные команды плагина.', { cause: ['commands', k, field].filter(String).join('.') });
    ids.add(command.id);
  }
  return manifest;
}

/** Whoever writes a plugin by hand reads where the fault is. */
function readJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch (failure) {
    throw new Error(translate('Файл плагина — не JSON: {reason}', { reason: failureMessage(failure) }));
  }
}
