import { isRecord } from '#animation/document';
import { failureMessage, translate } from '#platform';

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

const manifestFields = new Set([
  ...['format', 'apiVersion', 'id', 'name', 'description', 'author', 'version', 'commands', 'code'],
]);

/** Reads a plugin's file, or says why it can't be one. Nothing of it runs here. */
export function parsePluginManifest(text: string): PluginManifest {
  if (text.length > 256_000) throw new Error('Плагин больше 256 КБ.');
  const value = readJson(text);
  if (!isManifestRecord(value)) throw new Error('Выберите функциональный плагин .vuxextension.json с API версии 1.');
  const { name, description, author, version, commands } = value;
  const isDescribed =
    isFilledText(name, 80) && isFilledText(description, 600) && isFilledText(author, 80) && isFilledText(version, 80);
  if (!isDescribed) throw new Error('Некорректные сведения о плагине.');
  const ids = new Set<unknown>();
  for (const command of commands) {
    if (!isCommand(command) || ids.has(command.id)) throw new Error('Некорректные команды плагина.');
    ids.add(command.id);
  }
  return value as unknown as PluginManifest; // every field was looked at
}

/** Whoever writes a plugin by hand reads where the fault is. */
function readJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch (failure) {
    throw new Error(translate('Файл плагина — не JSON: {reason}', { reason: failureMessage(failure) }));
  }
}

function isManifestRecord(value: unknown): value is Record<string, unknown> & { commands: readonly unknown[] } {
  return (
    isRecord(value) &&
    value.format === 'frestovane-plugin' &&
    value.apiVersion === 1 &&
    isPluginId(value.id) &&
    Object.keys(value).every((field) => manifestFields.has(field)) &&
    Array.isArray(value.commands) &&
    value.commands.length >= 1 &&
    value.commands.length <= 16 &&
    isFilledText(value.code, 200_000)
  );
}

function isCommand(value: unknown): value is PluginCommand {
  return (
    isRecord(value) &&
    isPluginId(value.id) &&
    isFilledText(value.name, 80) &&
    Object.keys(value).every((field) => field === 'id' || field === 'name')
  );
}
