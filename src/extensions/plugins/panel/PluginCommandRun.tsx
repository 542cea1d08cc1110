import { StopIcon } from '@phosphor-icons/react/dist/csr/Stop';
import { useEffect, useState } from 'react';
import { translate } from '#platform';
import { Button, ModalDialog, Spinner } from '#platform/ui';
import { allPlugins } from '../library/PluginLibrary';
import { commandDone, type PluginRunProps, usePluginRun } from './usePluginRun';

interface PluginCommandRunProps extends PluginRunProps {
  pluginId: string;
  commandId: string;
  onClose(): void;
}

/** Runs a command at once and closes when it is done. It asks for what the plugin may need, and shows itself only if that takes long. */
export function PluginCommandRun({ pluginId, commandId, onClose, ...props }: PluginCommandRunProps) {
  const { notify } = props;
  const { ageConsent, running, run } = usePluginRun(props);
  const [plugin] = useState(() => allPlugins().find(({ id }) => id === pluginId));
  const [isLong, setLong] = useState(false);

  async function start(): Promise<void> {
    if (plugin && (await run(plugin, commandId)) === '') notify(commandDone);
    onClose();
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, as soon as it is there
  useEffect(() => {
    const timers = [setTimeout(start), setTimeout(setLong, 700, true)];
    return () => timers.forEach(clearTimeout);
  }, []);
  if (ageConsent || !isLong) return ageConsent;
  return (
    <ModalDialog title={plugin?.name ?? ''} onClose={onClose}>
      <Spinner />
      <Button kind="danger" icon={<StopIcon />} onClick={() => running?.abort()}>
        {translate('Остановить плагин')}
      </Button>
    </ModalDialog>
  );
}
