/*
 * Shows one plugin as a card with a button for each command, and keeps no state. Its maker,
 * description and command names come from `pluginTexts`, its age line from the policy found for
 * the manifest. A click only hands the command's id to `onRun`; the parent runs it, and gives back
 * the lock and the plugin's words as props.
 */
import { PuzzlePieceIcon } from '@phosphor-icons/react/dist/csr/PuzzlePiece';
import { translate } from '#platform';
import { Button } from '#platform/ui';
import { ageLine } from '../age/AgePolicy';
import { PackageCard } from '../cards/PackageCard';
import { pluginTexts } from '../library/pluginTexts';
import type { PluginManifest } from '../PluginManifest';
import { agePolicyOf } from '../provenance/verifyProvenance';
import styles from './PluginsPanel.module.css';

interface InstalledPluginProps {
  plugin: PluginManifest;
  /** No command can begin. */
  isLocked: boolean;
  /** What the plugin told the user. */
  said?: string;
  onRun(commandId: string): void;
}

/** A plugin with its commands. */
export function InstalledPlugin({ plugin, isLocked, said, onRun }: InstalledPluginProps) {
  // A built-in plugin's command names come translated, but their ids stay as in the manifest, so
  // `onRun` gets an id that the plugin knows.
  const { maker, description, commands } = pluginTexts(plugin);
  return (
    <PackageCard
      isPlain
      icon={<PuzzlePieceIcon />}
      name={plugin.name}
      maker={maker}
      age={ageLine(agePolicyOf(plugin))}
      description={description}
    >
      <p className={styles.consent}>
        {translate(
          'Нажатие команды разрешает этому плагину прочитать и изменить активную композицию на один запуск. Аккаунт и остальные проекты недоступны.',
        )}
      </p>
      {commands.map(({ id, name }) => (
        <Button key={id} className={styles.command} disabled={isLocked} onClick={() => onRun(id)}>
          {name}
        </Button>
      ))}
      {said && <p className={styles.said}>{translate(said)}</p>}
    </PackageCard>
  );
}
