import type { AccountContext } from '../AccountContext';
import type { Studio } from '../Studio';

export const conflictNotice =
  'Есть разные версии проекта на устройстве и в облаке. Локальные правки сохранены. Для отдельной версии создайте копию.';

export const goneNotice =
  'Проект удалён на другом устройстве. Ваши правки сохранены на этом. Чтобы они попали в облако, создайте копию.';

/** Marks a project whose versions went apart, and tells the user when that is new. The editor of an open one says so itself, with the way on. */
export function showConflict(
  { state, store, account, pages }: Studio,
  context: AccountContext,
  id: string,
  isGone = false,
): void {
  if (!account.isAccountCurrent(context) || state.conflictIds.has(id)) return;
  store.setState({
    conflictIds: new Set([...state.conflictIds, id]),
    projects: state.projects.map((project) => (project.id === id ? { ...project, isGone } : project)),
  });
  if (state.openWork?.project.id !== id) pages.notify(isGone ? goneNotice : conflictNotice);
}

export function endConflict({ state, store, account }: Studio, context: AccountContext, id: string): void {
  if (!account.isAccountCurrent(context) || !state.conflictIds.has(id)) return;
  store.setState({ conflictIds: new Set([...state.conflictIds].filter((conflictId) => conflictId !== id)) });
}
