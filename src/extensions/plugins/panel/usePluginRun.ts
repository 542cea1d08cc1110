import { useEffect, useRef, useState } from 'react';
import type { Layer } from '#animation/document';
import { failureMessage, translate } from '#platform';
import { useAgeConsent } from '../age/useAgeConsent';
import { builtInPlugins } from '../library/builtInPlugins';
import type { PluginManifest } from '../PluginManifest';
import { PluginFailure } from '../sandbox/PluginFailure';
import { type EditedComposition, runOnComposition } from './runOnComposition';

export interface PluginRunProps extends EditedComposition {
  /** Makes these the composition's layers, as one step back. False when that was refused. */
  onApplyLayers(layers: readonly Layer[]): boolean;
  notify(text: string): void;
}

/** Runs commands of plugins on the edited composition, one at a time, and none longer than the screen is there. */
export function usePluginRun({ onApplyLayers, notify, ...edited }: PluginRunProps) {
  const consent = useAgeConsent();
  const [running, setRunning] = useState<AbortController | null>(null);
  /** The last words of a plugin, or why it failed. The next notice would take them away. */
  const [said, setSaid] = useState<{ pluginId: string; text: string } | null>(null);
  const current = useRef(edited);
  current.current = edited;
  useEffect(() => () => running?.abort(), [running]);

  /** Gives the plugin's last words, which may be none, or nothing when it didn't come to its end. */
  async function run(plugin: PluginManifest, commandId: string): Promise<string | undefined> {
    if (running) return undefined;
    const controller = new AbortController();
    setRunning(controller);
    setSaid(null);
    let words = '';
    const say = (text: string) => {
      words = text;
      setSaid({ pluginId: plugin.id, text });
    };
    try {
      const isDone = await runOnComposition(plugin, commandId, {
        current: () => current.current,
        signal: controller.signal,
        requestAge: consent.requestAge,
        notify(text) {
          say(text);
          notify(attributed(plugin, text));
        },
        apply: onApplyLayers,
      });
      return isDone ? words : undefined;
    } catch (failure) {
      const text = failureMessage(failure);
      say(text);
      notify(failure instanceof PluginFailure ? attributed(plugin, text) : text);
      return undefined;
    } finally {
      setRunning(null);
    }
  }

  return { ...consent, running, said, run };
}

/** What the user hears when a plugin has come to its end. */
export const commandDone = 'Команда выполнена. Изменения можно отменить.';

/** A plugin's words with its name, so that they don't pass for the studio's. Built-in plugins speak for the studio. */
function attributed(plugin: PluginManifest, text: string): string {
  return builtInPlugins.includes(plugin) ? text : `${plugin.name}: ${translate(text)}`;
}
