import { someAreUnread } from '../../studio/library/damagedProjects';
import { useStudio } from '../../studio/useStudio';
import { ListNotice } from '../ListNotice';

/** Tells of projects that this device has and can't read, so that nobody takes them for gone and clears the browser's data. */
export function DamagedProjects() {
  const { library, services } = useStudio();
  const damaged = useStudio((state) => state.damagedProjects);
  // The cloud's copies take the place of what is lost.
  const isCloudAwaited = useStudio(
    ({ account, isCloudListed, awaitedProjects }) => account.user !== null && (!isCloudListed || awaitedProjects > 0),
  );
  const unread = damaged.filter(({ isLost }) => !isLost).length;
  if (unread)
    return (
      <ListNotice
        text={unread === 1 ? oneIsUnread : someAreUnread}
        action="Загрузить заново"
        onAct={services.surroundings.reload}
      />
    );
  if (!damaged.length || isCloudAwaited) return null;
  return (
    <ListNotice text={damaged.length === 1 ? oneIsLost : someAreLost} action="Понятно" onAct={library.acceptLosses} />
  );
}

const oneIsUnread =
  'Один проект сейчас не читается на этом устройстве. Не очищайте данные браузера, а загрузите страницу заново.';
const oneIsLost =
  'Один проект больше не читается: его файл в данных браузера повреждён или удалён. Если у вас есть файл этого проекта, импортируйте его.';
const someAreLost =
  'Часть проектов больше не читается: их файлы в данных браузера повреждены или удалены. Если у вас есть файлы этих проектов, импортируйте их.';
