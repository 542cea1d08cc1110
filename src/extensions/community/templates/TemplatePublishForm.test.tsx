import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createLayer, createProject } from '#animation/document';
import { stubServer } from '../testing/stubServer';
import { TemplatePublishForm } from './TemplatePublishForm';

const empty = createProject(`${'Кот '.repeat(24)}Кот👩‍🎨`);
const project = { ...empty, layers: [createLayer('ellipse', empty)] };

async function openForm(changes: Partial<Parameters<typeof TemplatePublishForm>[0]> = {}) {
  const callbacks = {
    onDraft: vi.fn(),
    onClose: vi.fn(),
    onEdit: vi.fn(),
    onPublish: vi.fn(async (_title: string, _description: string) => false),
  };
  const screen = await render(<TemplatePublishForm project={project} isReviewed {...callbacks} {...changes} />);
  const title = screen.getByLabelText('Название шаблона');
  const send = screen.getByRole('button', { name: 'Отправить без удержания' });
  return { ...callbacks, screen, title, send, accept: () => userEvent.click(screen.getByRole('checkbox')) };
}

test('a template needs a title, a layer and the rules', async () => {
  const { title, send, accept } = await openForm();
  // The emoji would no longer fit whole.
  await expect.element(title).toHaveValue(`${'Кот '.repeat(24)}Кот`);
  await expect.element(send).toBeDisabled();
  await accept();
  await expect.element(send).toBeEnabled();
  await userEvent.fill(title, '  ');
  await expect.element(send).toBeDisabled();
});

test('a project without layers leads to the editor', async () => {
  const { screen, send, accept, onEdit } = await openForm({ project: empty });
  await accept();
  await expect.element(send).toBeDisabled();
  await expect.element(screen.getByText('Сначала добавьте фигуру или изображение в редакторе.')).toBeVisible();
  await userEvent.click(screen.getByRole('button', { name: 'Открыть в редакторе' }));
  expect(onEdit).toHaveBeenCalled();
});

test('whoever publishes what would hold the pages of others reads that these get an icon', async () => {
  const points = Array.from({ length: 1300 }, (_, k) => ({ x: (k * 379) % 500, y: (k * 211) % 500 }));
  const layers = Array.from({ length: 15 }, (_, k) =>
    createLayer('path', empty, { points, width: 500 + k, cornerRadius: 24 }),
  );
  const { screen } = await openForm({ project: { ...empty, layers } });
  await expect.element(screen.getByText(/в ленте вместо него будет значок/)).toBeVisible();
});

test('a failure says why and keeps what was typed; after a success the form closes by itself', async () => {
  const { screen, title, send, accept, onPublish, onDraft, onClose } = await openForm({
    initial: { title: 'Кот', description: '' },
  });
  onPublish.mockRejectedValueOnce(new Error('Нет связи'));
  await accept();
  await userEvent.fill(title, ' Рыжий кот ');
  await userEvent.fill(screen.getByLabelText('Как использовать'), 'Смените цвет');
  expect(onDraft).toHaveBeenLastCalledWith({ title: ' Рыжий кот ', description: 'Смените цвет' });
  await userEvent.click(send);
  await expect.element(screen.getByRole('alert')).toHaveTextContent('Нет связи');
  await expect.element(title).toHaveValue(' Рыжий кот ');

  await userEvent.click(send);
  expect(onPublish).toHaveBeenLastCalledWith('Рыжий кот', 'Смените цвет');
  await expect.element(send).toBeDisabled();
  expect(onClose).not.toHaveBeenCalled();
  await expect.poll(() => onClose.mock.calls.length).toBe(1);
});

test('who publishes a project again reads which template that replaces, and goes on from its texts', async () => {
  const published = { title: 'Рыжий кот', description: 'Смените цвет' };
  stubServer({ [`GET /api/community/published/${project.id}`]: () => published });
  const { screen, title, send, accept, onPublish, onDraft } = await openForm();
  await expect.element(title).toHaveValue('Рыжий кот');
  await expect.element(screen.getByRole('status')).toHaveTextContent('«Рыжий кот»');
  await userEvent.fill(title, 'Чёрный кот');
  expect(onDraft).toHaveBeenLastCalledWith({ title: 'Чёрный кот' });
  await accept();
  await userEvent.click(send);
  expect(onPublish).toHaveBeenCalledWith('Чёрный кот', 'Смените цвет');
});
