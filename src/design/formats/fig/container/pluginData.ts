/*
 * Drops repeated plugin entries from a node in place, comparing them by selected fields and
 * keeping the order of the rest.
 */
import type { NodeChange } from '../schema/FigRecords';

/** Some programs write the entries of plugins again with each save: of equal ones the first stays. */
export function dedupePluginData(node: NodeChange): void {
  const { pluginData = [], pluginRelaunchData = [] } = node;
  const entries = withoutRepeats(pluginData, ({ pluginID, key, value }) => [pluginID, key, value]);
  // Assigned only when something was dropped, so a node without the field doesn't gain an empty
  // list.
  if (entries.length < pluginData.length) node.pluginData = entries;
  const commands = withoutRepeats(pluginRelaunchData, ({ pluginID, command, message, isDeleted }) => [
    pluginID,
    command,
    message,
    isDeleted,
  ]);
  if (commands.length < pluginRelaunchData.length) node.pluginRelaunchData = commands;
}

function withoutRepeats<T>(entries: T[], identityOf: (entry: T) => unknown[]): T[] {
  if (entries.length < 2) return entries;
  const known = new Set<string>();
  return entries.filter((entry) => {
    // As a JSON array the fields stay apart: "a", "bc" differs from "ab", "c".
    const identity = JSON.stringify(identityOf(entry));
    const isNew = !known.has(identity);
    known.add(identity);
    return isNew;
  });
}
