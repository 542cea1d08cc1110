import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { createComposition, createCompositionInstanceLayer, createProject } from '#animation/document';
import { ClipControls } from './ClipControls';

test('a clip that begins on a late frame of its source says so to the frame, and can be frozen there', async () => {
  const project = { ...createProject(), duration: 60, fps: 60 };
  const source = { ...createComposition(project, 'A'), duration: 60 };
  const layer = createCompositionInstanceLayer(project, source);
  const late = { ...layer, sourceTime: { offset: 3001 / 60, rate: 1, repeat: 'once' as const } };
  const onApply = vi.fn();
  const screen = await render(
    <ClipControls
      layer={late}
      project={{ ...project, compositions: [source] }}
      time={0}
      onApply={onApply}
      onClose={() => {}}
    />,
  );
  await expect.element(screen.getByLabelText('Смещение, с')).toHaveValue('50.016667');
  await screen.getByRole('button', { name: 'Стоп-кадр' }).click();
  await screen.getByRole('button', { name: 'Применить' }).click();
  expect(onApply.mock.lastCall?.[0].sourceTime).toEqual({ offset: 3001 / 60, rate: 0, repeat: 'once' });
});
