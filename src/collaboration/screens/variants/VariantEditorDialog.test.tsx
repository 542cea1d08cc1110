/*
 * Renders the variant dialog with a one-button editor and checks that leaving the page is held
 * back only once that editor has changed something.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createLayer, createProject } from '#animation/document';
import type { VariantEditorProps } from '#animation/editor/ui';
import { PanelProvider } from '../panel/usePanel';
import { anna, openTestPanel } from '../testing/openTestPanel';
import { VariantEditorDialog } from './VariantEditorDialog';

/**
 * Reports its edit only through the shared ref, with another `updatedAt`. No render follows, so
 * the dialog has to read the ref anew.
 */
function Editor({ project, latest }: VariantEditorProps) {
  const edit = () => {
    latest.current = { ...project, updatedAt: 'later' };
  };
  return (
    <button type="button" onClick={edit}>
      Правка
    </button>
  );
}

test('whoever closes the page on an edited variant is asked first', async () => {
  const project = createProject('Кот');
  const savedLayer = createLayer('star', project);
  const scope = { layerId: savedLayer.id };
  const variant = { id: 'v', name: 'Запасной', author: anna, createdAt: '', version: 1, scope, savedLayer };
  await render(
    <PanelProvider value={openTestPanel(project).panel}>
      <VariantEditorDialog variant={variant} project={project} error="" isSaving={false} Editor={Editor} />
    </PanelProvider>,
  );
  // `dispatchEvent` returns false once a listener has prevented a cancelable event, so true means
  // that the page may go.
  const mayClose = () => window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  expect(mayClose()).toBe(true);
  await page.getByRole('button', { name: 'Правка' }).click();
  expect(mayClose()).toBe(false);
});
