/*
 * Installs a small plugin through the studio's own dialogs and runs it on the chosen layer. The
 * plugin's code is a string in the manifest, which the studio runs, not the test. Installing must
 * come first, since running presses the button that the import adds, and then reads the outcome
 * from the messages the device has collected.
 */
import type { Device } from './openDevice';

/**
 * Names the command in the manifest and is also the label by which its button is found.
 */
const command = 'Повторить слой';

/** A plugin that copies the chosen layer and adds a plus to its name until nothing else is called so. */
const manifest = {
  format: 'frestovane-plugin',
  apiVersion: 1,
  id: 'copy-layer',
  name: 'Копия',
  description: 'Повторяет выбранный слой.',
  author: 'Анна',
  version: '1',
  commands: [{ id: 'copy', name: command }],
  code: `vux.onCommand(async () => {
    const { layers } = await vux.getDocument();
    const selected = await vux.getSelection();
    const source = layers.find((layer) => selected.includes(layer.id));
    let name = source.name + '+';
    while (layers.some((layer) => layer.name === name)) name += '+';
    await vux.createLayers([{ ...source, name }]);
  });`,
};

async function openPlugins({ page, press }: Device): Promise<void> {
  await press('Меню проекта');
  await page.getByRole('menuitem', { name: 'Плагины редактора' }).click();
}

/**
 * Waits until the dialog is gone, so it can't cover what is clicked next.
 */
async function closePlugins({ page }: Device): Promise<void> {
  const dialog = page.getByRole('dialog', { name: 'Плагины редактора' });
  await dialog.getByRole('button', { name: 'Закрыть', exact: true }).click();
  await dialog.waitFor({ state: 'detached' });
}

export async function installCopyPlugin(device: Device): Promise<void> {
  await openPlugins(device);
  // Starts to listen before the click that opens the chooser, or the event could be missed.
  const chooser = device.page.waitForEvent('filechooser');
  await device.press('Импорт плагина');
  const buffer = Buffer.from(JSON.stringify(manifest));
  await (await chooser).setFiles({ name: 'copy.vuxextension.json', mimeType: 'application/json', buffer });
  await device.page.getByRole('button', { name: command }).waitFor();
  await closePlugins(device);
}

/** Copies the open layer. A command runs again when others changed something meanwhile, or when a busy machine took too long for it. */
export async function runCopyPlugin(device: Device): Promise<void> {
  const { page, press, told } = device;
  await openPlugins(device);
  const done = 'Команда выполнена.';
  const tryAgain = [
    'Композиция изменилась во время выполнения. Запустите команду ещё раз.',
    'Плагин остановлен после 5 секунд. Изменения не применены.',
  ];
  for (let isDone = false; !isDone; ) {
    // Messages up to here belong to earlier runs and mustn't count as the answer to this one.
    const before = told.length;
    await press(command);
    const age = page.getByRole('dialog', { name: 'Возрастная группа' });
    const button = page.getByRole('button', { name: command, disabled: false });
    // Either the question about age comes up or the command can be pressed again. Both may match
    // at once, hence the first.
    await age.or(button).first().waitFor();
    if (await age.isVisible()) {
      await age.getByRole('combobox').selectOption('18+');
      await age.getByRole('button', { name: 'Подтвердить' }).click();
    }
    await button.waitFor();
    const answer = () => told.slice(before).find((text) => [done, ...tryAgain].some((known) => text.includes(known)));
    // Allows up to 100 waits of 50 ms, so about 5 seconds, for the answer to turn up.
    for (let wait = 0; !answer() && wait < 100; wait++) await page.waitForTimeout(50);
    if (!answer()) throw new Error(`The plugin said only ${JSON.stringify(told.slice(before))}`);
    // An answer that asks for another try leaves this false, and the loop presses the command
    // again.
    isDone = answer()?.includes(done) ?? false;
  }
  await closePlugins(device);
}
