/*
 * Decides whether a guest needs a warning about losing local works, and which one. Being inside
 * another app is checked first and needs no works; the other warning appears only after an
 * asynchronous check finds both a browser that forgets and something to lose. Signed-in users get
 * neither.
 */
import { forgetsWorks, isWithinOtherApp, translate } from '#platform';
import { Button, useAnswer } from '#platform/ui';
import { guestScope } from '../device/LocalProjectRecord';
import { useStudio } from '../studio/useStudio';
import { ListNotice } from './ListNotice';

/** Tells guests whose browser deletes their works after a while, or belongs to another app, how to keep them. */
export function ForgetfulBrowser() {
  const isGuest = useStudio(({ account }) => account.user === null);
  const hasProjects = useStudio(({ projects }) => projects.length > 0);
  const designId = useStudio(({ activeDesignId }) => activeDesignId);
  if (isGuest && isWithinOtherApp()) return <OtherApp />;
  // The key changes when the first project appears, the last one goes or another design becomes
  // active. React then mounts a new notice, which asks again whether anything is at risk.
  return isGuest && <GuestNotice key={`${hasProjects} ${designId}`} hasProjects={hasProjects} />;
}

/** Told before there are works, which nobody could take along. */
function OtherApp() {
  const { account } = useStudio();
  return <ListNotice text={worksStay} action="Войти в аккаунт" onAct={account.requireLogin} />;
}

function GuestNotice({ hasProjects }: { hasProjects: boolean }) {
  const { account, projects, rooms } = useStudio();
  const isSaving = useStudio(({ backup }) => backup !== null);
  const { answer: isAtRisk } = useAnswer(async () => {
    // A project settles the question without loading the design library. Otherwise the number of
    // the guest's designs decides: 2 is truthy, 0 shows nothing.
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

const worksStay =
  'Студия открыта внутри другого приложения: работы останутся только в нём, а файлы могут не сохраниться. Откройте её в обычном браузере. С аккаунтом ваши работы будут и там.';

const worksGo =
  'Этот браузер удаляет ваши работы, если неделю не открывать студию. Войдите в аккаунт или сохраните копию.';
