import { designsAmong, failureMessage, translate } from '#platform';
import type { Studio } from '../Studio';
import { openFile } from './openFile';

/** Opens designs, and then all other files. What is wrong with some of several keeps no other closed, and is told at the end. */
export async function openFiles(studio: Studio, files: readonly File[]): Promise<void> {
  const context = studio.state.account;
  const designs = await designsAmong(files);
  const steps: [subject: string, open: () => Promise<void>][] = files
    .filter((file) => !designs.includes(file))
    .map((file) => [`${file.name}: `, () => openFile(studio, file)]);
  if (designs.length) steps.unshift(['', () => studio.design.openFiles(designs, context)]);
  const failures: string[] = [];
  studio.store.setState({ isOpeningFile: true });
  try {
    for (const [subject, open] of steps)
      await open().catch((failure) => {
        if (files.length === 1) throw failure;
        failures.push(subject + translate(failureMessage(failure)));
      });
  } finally {
    studio.store.setState({ isOpeningFile: false });
  }
  if (failures.length) throw new Error(failures.join('\n'));
}
