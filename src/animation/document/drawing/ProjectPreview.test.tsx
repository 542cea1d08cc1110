import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { setKeyframe } from '../keyframes/setKeyframe';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { ProjectPreview } from './ProjectPreview';

test('a preview stands on its first frame until it is animated', async () => {
  const project = createProject();
  const layer = setKeyframe(setKeyframe(createLayer('star', project), 'x', 0, 100), 'x', 3, 400);
  const keyed = { ...project, layers: [layer] };
  const { container, rerender } = await render(<ProjectPreview project={keyed} />);
  const place = () => container.querySelector('g')?.getAttribute('transform') ?? '';
  expect(place()).toContain('translate(100 256)');
  await rerender(<ProjectPreview project={keyed} animate />);
  await vi.waitFor(() => expect(place()).not.toContain('translate(100 256)'));
});
