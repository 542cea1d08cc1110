/*
 * Publishes a project in dependent steps: find its newest state, save it, and only then ask the
 * server to publish. The publish request carries just the project's id, a title and a description,
 * so the content must have reached the cloud before. The account is checked again after each wait,
 * and a change ends the run with an error.
 */
import type { AnimationProject } from '#animation/document';
import { without } from '../library/listProject';
import type { Studio } from '../Studio';

/** Publishes the project of the template publish form, after its newest state reached the cloud. */
export async function publishTemplate(studio: Studio, title: string, description: string): Promise<void> {
  const { account, library, services, store } = studio;
  const context = studio.state.account;
  const shown = studio.state.overlays.templatePublish;
  const check = () => {
    if (!context.user || !account.isAccountCurrent(context)) throw new Error('Аккаунт изменился. Повторите действие.');
  };
  check();
  if (!shown) return;
  const project = await newestState(studio, shown);
  check();
  await library.saveProject(project);
  check();
  if (!studio.state.isCloudReachable)
    throw new Error('Не удалось подключиться к серверу. Черновик сохранён на устройстве.');
  await services.server.acceptCommunityTerms();
  check();
  const { work } = await services.server.publishCommunityWork(project.id, title, description);
  check();
  // Publishing again moves the work to the front and doesn't list it twice.
  store.setState(({ works }) => ({ works: [work, ...without(works, work.id)] }));
  studio.community.forgetDraft(project);
  studio.pages.notify(
    studio.state.serverConfig.reviewsPublications
      ? 'Шаблон отправлен на проверку. После одобрения он появится в ленте.'
      : 'Шаблон опубликован. Теперь его видят все.',
  );
}

/** The form may have stood open while the project was edited, here or in another window. */
async function newestState({ projects, services, state }: Studio, shown: AnimationProject): Promise<AnimationProject> {
  // Flushing comes first, so that the snapshot or device record read next includes the last edits;
  // the form's own copy is the last resort.
  await projects.flushOpenWork();
  const { current } = projects.snapshotRef;
  if (current?.id === shown.id) return current;
  const record = await services.device.readLocalProject(shown.id, state.account.scope);
  return record?.project ?? shown;
}
