/*
 * Drives the people tab in a browser page, through the whole collaboration panel, against scripted
 * server replies. `openTestPanel` takes replies keyed by method and path and hands back `asked`,
 * the requests made so far, `known`, whose replies a test can set later, and `change`, which puts
 * values such as participants into the state shown. Each test registers `end` for cleanup before
 * it renders, so it also runs when an expectation fails.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createProject } from '#animation/document';
import { sharedStar } from '#collaboration/document/testing';
import { CollaborationPanel } from '../panel/CollaborationPanel';
import { PanelProvider } from '../panel/usePanel';
import { anna, openTestPanel } from '../testing/openTestPanel';

/**
 * Renders the panel already on its people tab; the type of `panel` is taken from `openTestPanel`,
 * so the two can't drift apart.
 */
const showPeople = (panel: ReturnType<typeof openTestPanel>['panel']) =>
  render(
    <PanelProvider value={panel}>
      <CollaborationPanel tab="people" selectedCommentId={null} onClose={() => {}} />
    </PanelProvider>,
  );

test('an owner who archived the project in another window may delete it, and nothing calls that leaving', async () => {
  // Anna is listed as a viewer on purpose: with `archived` set, deletion must be offered whatever
  // the role says.
  const members = [{ user: anna, role: 'viewer' }];
  const { panel, asked, end } = openTestPanel(createProject('Титры'), {
    'GET /members': { members, archived: true },
  });
  onTestFinished(end);
  await showPeople(panel);
  await page.getByRole('button', { name: 'Удалить проект навсегда' }).click();
  await expect.element(page.getByText('Удалить архивный проект навсегда?')).toBeVisible();
  await page.getByRole('button', { name: 'Подтвердить' }).click();
  await expect.poll(() => asked).toContain('DELETE /archive');
  expect(asked).not.toContain('POST /leave');
});

test('whoever lets an editor only look on hears first that links for editors will end', async () => {
  const boris = { id: 'boris', displayName: 'Борис', username: 'boris', avatarUrl: null };
  const members = [
    { user: anna, role: 'owner' },
    { user: boris, role: 'editor' },
  ];
  // The link gives the editor role and isn't revoked, which is the case the warning below is
  // about.
  const invites = [{ id: 'link', role: 'editor', revoked: false, expiresAt: '2099-01-01T00:00:00Z' }];
  const { panel, asked, end } = openTestPanel(createProject('Титры'), {
    'GET /members': { members, archived: false },
    'GET /invites': { invites },
  });
  panel.open();
  onTestFinished(end);
  await showPeople(panel);
  await page.getByRole('button', { name: 'Борис' }).click();
  await expect.poll(() => asked).toContain('GET /invites');
  await page.getByRole('combobox', { name: 'Доступ', exact: true }).selectOptions('viewer');
  await expect.element(page.getByText('Ссылки, по которым приходят редакторы, перестанут действовать.')).toBeVisible();
  // Joined into one string, the requests can be searched for any PUT at all, whereas `toContain`
  // on the array would need a whole entry. Choosing the role must send nothing until it is
  // confirmed.
  expect(asked.join()).not.toContain('PUT');
  await page.getByRole('button', { name: 'Подтвердить' }).click();
  await expect.poll(() => asked).toContain('PUT /members/boris {"role":"viewer"}');
});

test('a link is copied also where the browser refuses its clipboard to pages', async () => {
  const members = [{ user: anna, role: 'owner' }];
  const invite = { id: 'link', role: 'editor', revoked: false, expiresAt: '2099-01-01T00:00:00Z' };
  const { panel, end } = openTestPanel(createProject('Титры'), {
    'GET /members': { members, archived: false },
    'GET /invites': { invites: [invite] },
    'POST /invites': { ...invite, token: 'a'.repeat(43) },
  });
  panel.open('people');
  onTestFinished(end);
  await showPeople(panel);
  await page.getByRole('button', { name: 'Создать ссылку' }).click();
  // The refusal is set up only after the link exists, so that just the copying meets it.
  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new DOMException('Denied', 'NotAllowedError'));
  const copied = vi.fn();
  // The text is read inside the listener, while the event's target is still at hand; the polling
  // below runs later and sees only what was recorded. `once` takes the listener off the window
  // after the first copy.
  addEventListener('copy', ({ target }) => copied((target as HTMLTextAreaElement).value), { once: true });
  await page.getByRole('button', { name: 'Скопировать ссылку' }).click();
  await expect.poll(() => copied.mock.calls).toEqual([[expect.stringContaining(`#vux-collab=${'a'.repeat(43)}`)]]);
});

test('a link shows only while the access is chosen that it gives', async () => {
  const { panel, known, end } = openTestPanel(createProject('Титры'));
  panel.open('people');
  onTestFinished(end);
  await showPeople(panel);
  const access = page.getByRole('combobox', { name: 'Доступ по приглашению' });
  const links = page.getByLabelText('Ссылка приглашения');
  for (const role of ['editor', 'viewer']) {
    // The token equals the role, so the end of each address tells which link is shown. The reply
    // has to be set before the button is clicked.
    known['POST /invites'] = { id: role, role, token: role, revoked: false, expiresAt: '2099-01-01T00:00:00Z' };
    await access.selectOptions(role);
    // In the second round the editor link already exists, so this proves that it is hidden while
    // "viewer" is chosen.
    await expect.element(links).not.toBeInTheDocument();
    await page.getByRole('button', { name: 'Создать ссылку' }).click();
    await expect.element(links).toHaveValue(`https://studio.test/#vux-collab=${role}`);
  }
  // The scripted reply is still the viewer's, so the editor address can only come from the link
  // kept since the first round.
  await access.selectOptions('editor');
  await expect.element(links).toHaveValue('https://studio.test/#vux-collab=editor');
});

// Both rows send the property `x` and differ only in the selected layer. Without a layer the
// property must not be named. The match has to be exact, since the shorter note is also the
// beginning of the longer one.
test.each([
  ['a layer is chosen', 'star', 'Владелец · В сети · Позиция X'],
  ['none is', null, 'Владелец · В сети'],
])('a member’s entry says which property they work on where %s', async (_, selectedLayerId, note) => {
  const { panel, change, end } = openTestPanel(sharedStar());
  onTestFinished(end);
  const state = { compositionId: null, timeTick: 0, selectedLayerId, property: 'x' as const };
  change({ participants: [{ connectionId: 'window', user: anna, color: '#d33', state }] });
  await showPeople(panel);
  await expect.element(page.getByText(note, { exact: true })).toBeVisible();
});

test('a member whose composition is gone still has a time, in the frames of the one that is open', async () => {
  const { panel, change, end } = openTestPanel({ ...createProject('Титры'), fps: 60 });
  onTestFinished(end);
  // No composition has this id, so the rate is that of the open project: 90 frames at 60 per
  // second give 00:01.500.
  const state = { compositionId: 'gone', timeTick: 90_000_000 };
  change({ participants: [{ connectionId: 'window', user: anna, color: '#d33', state }] });
  await showPeople(panel);
  await page.getByRole('button', { name: 'Анна' }).click();
  await expect.element(page.getByText('Композиция · 00:01.500')).toBeVisible();
});
