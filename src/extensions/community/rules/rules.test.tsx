import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { stubServer } from '../testing/stubServer';
import { DeleteAccountDialog } from './DeleteAccountDialog';
import { ReportDialog } from './ReportDialog';

afterEach(() => vi.unstubAllGlobals());

const refuse = () => {
  throw new Error('Сервер занят');
};

test('an account is deleted only on its exact word, and a failure leaves the dialog open', async () => {
  const projects = [
    { title: 'Общий', role: 'owner', memberCount: 2 },
    { title: 'Свой', role: 'owner', memberCount: 1 },
    { title: 'Чужой', role: 'editor', memberCount: 3 },
  ];
  stubServer({ 'GET /api/collaboration/projects': () => ({ projects }) });
  const onDelete = vi.fn(async () => {}).mockRejectedValueOnce(new Error('Нет связи'));
  const notify = vi.fn();
  const screen = await render(<DeleteAccountDialog onDelete={onDelete} notify={notify} />);
  await userEvent.click(screen.getByRole('button', { name: 'Удалить аккаунт' }));
  await expect.element(screen.getByText(/участвуют другие: «Общий»\. Они/)).toBeVisible();
  await expect.element(screen.getByText(/больше никого нет, будут удалены: «Свой»\./)).toBeVisible();
  const field = screen.getByLabelText('Введите DELETE для подтверждения');
  const confirm = screen.getByRole('button', { name: 'Удалить аккаунт навсегда' });
  for (const word of ['delete', 'DELETE ']) {
    await userEvent.fill(field, word);
    await expect.element(confirm).toBeDisabled();
  }
  await userEvent.fill(field, 'DELETE');
  await userEvent.click(confirm);
  await expect.poll(() => notify.mock.lastCall).toEqual(['Нет связи']);
  await userEvent.click(confirm);
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  expect(onDelete).toHaveBeenCalledTimes(2);
});

test('blocked authors are listed by name, or by id without one, and let back in one by one', async () => {
  const server = stubServer({
    'GET /api/blocked-authors': () => ({
      authors: [
        { id: 'b', displayName: 'Борис К.', username: 'boris' },
        { id: 'v', displayName: '', username: null },
      ],
    }),
    'DELETE /api/blocked-authors/b': () => undefined,
    'DELETE /api/blocked-authors/v': refuse,
  });
  const notify = vi.fn();
  const screen = await render(<DeleteAccountDialog onDelete={async () => {}} notify={notify} />);
  await userEvent.click(screen.getByRole('button', { name: 'Заблокированные авторы' }));
  await userEvent.click(screen.getByRole('button', { name: 'Борис К. · Разблокировать' }));
  await userEvent.click(screen.getByRole('button', { name: 'v · Разблокировать' }));
  await expect.poll(() => notify.mock.lastCall).toEqual(['Сервер занят']);
  expect(screen.getByRole('button', { name: /Разблокировать/ }).elements()).toHaveLength(1);
  expect(server.requests.filter((request) => request.startsWith('GET'))).toHaveLength(1);
});

test('a report goes out with its reason, and stays open when it fails', async () => {
  const reports: unknown[] = [];
  const server = stubServer({ 'POST /api/content-reports': refuse });
  const [notify, onChange] = [vi.fn(), vi.fn()];
  const screen = await render(
    <ReportDialog signedIn kind="work" id="w" authorId="b" notify={notify} onChange={onChange} />,
  );
  await userEvent.click(screen.getByRole('button', { name: 'Жалоба и блокировка' }));
  await userEvent.selectOptions(screen.getByRole('combobox'), 'Спам');
  const send = screen.getByRole('button', { name: 'Отправить жалобу' });
  await userEvent.click(send);
  await expect.poll(() => notify.mock.lastCall).toEqual(['Сервер занят']);
  expect(onChange).not.toHaveBeenCalled();
  server.answers['POST /api/content-reports'] = (body) => void reports.push(body);
  await userEvent.click(send);
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  expect(reports).toEqual([{ kind: 'work', id: 'w', reason: 'spam' }]);
  expect(onChange).toHaveBeenCalledTimes(1);
});

test('a guest can report nothing', async () => {
  const screen = await render(
    <ReportDialog signedIn={false} kind="work" id="w" authorId="b" notify={() => {}} onChange={() => {}} />,
  );
  await userEvent.click(screen.getByRole('button', { name: 'Жалоба и блокировка' }));
  await expect.element(screen.getByText(/войдите в аккаунт/)).toBeVisible();
  expect(screen.getByRole('combobox').elements()).toHaveLength(0);
});
