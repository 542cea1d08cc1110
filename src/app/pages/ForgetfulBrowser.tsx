import { forgetsWorks, translate } from '#platform';
import { Button, useAnswer } from '#platform/ui';
import { guestScope } from '../device/LocalProjectRecord';
import { useStudio } from '../studio/useStudio';
import { ListNotice } from './ListNotice';

/** Tells guests whose browser deletes their works after a while how to keep them. */
export function ForgetfulBrowser() {
  const isGuest = useStudio(({ account }) => account.user === null);
  const hasProjects = useStudio(({ projects }) => projects.length > 0);
  const designId = useStudio(({ activeDesignId }) => activeDesignId);
  return isGuest && <GuestNotice key={`${hasProjects} ${designId}`} hasProjects={hasProjects} />;
}

function GuestNotice({ hasProjects }: { hasProjects: boolean }) {
  const { account, projects, rooms } = useStudio();
  const isSaving = useStudio(({ backup }) => backup !== null);
  const { answer: isAtRisk } = useAnswer(async () => {
    const hasWorks = async () =>
      hasProjects || (await (await rooms.load('designLibrary')).listDesigns(guestScope)).length;
    return (await forgetsWorks()) && (await hasWorks());
  });
  if (!isAtRisk) return null;
  return (
    <ListNotice text={worksGo} action="Войти в аккаунт" onAct={account.requireLogin}>
      <Button busy={isSaving} onClick={projects.exportBackup}>
        {translate('Сохранить копию')}
      </Button>
    </ListNotice>
  );
}

const worksGo =
  'Этот браузер удаляет ваши работы, если неделю не открывать студию. Войдите в аккаунт или сохраните копию.';
