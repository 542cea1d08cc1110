import { setTimeout as wait } from 'node:timers/promises';
import type { AnimationProject } from '#animation/document';
import { createEditor, type Editor } from '#animation/editor';
import * as app from '#app';
import { createTestStorage, createTestStudio } from '#app/testing';
import type { History } from './History';

export type Device = ReturnType<typeof openDevice>;

type Server = ReturnType<typeof app.browserServices>['server'];

/** A browser of the user: what it stores, its network, and the one page that is open in it. */
export function openDevice(name: string, server: Server, history: History) {
  const origin = `https://${name}.${crypto.randomUUID()}.test`;
  const storage = createTestStorage({ 'vux-welcome:v1': 'done' });
  const network = {
    isOnline: true,
    /** The next project arrives on the server, but nobody hears of it. */
    losesNextAnswer: false,
  };
  const device = {
    name,
    network,
    page: openPage(),
    /** The page is gone at once, whatever it was doing. What was on its way arrives, but nobody hears of it. */
    async reload() {
      device.page.close();
      await device.rest();
      device.page = openPage();
    },
    /** Waits until the page has nothing on its way any more. */
    async rest() {
      for (let quiet = 0; quiet < 3; quiet++) {
        await wait(1);
        if (device.page.isBusy()) quiet = -1;
      }
    },
  };
  return device;

  async function overNetwork(operation: string, ask: () => unknown): Promise<unknown> {
    if (!network.isOnline) throw new TypeError('Failed to fetch');
    const answer = await ask();
    if (operation !== 'uploadCloudProject' || !network.losesNextAnswer) return answer;
    network.losesNextAnswer = false;
    throw new TypeError('Failed to fetch');
  }

  function openPage() {
    const events = new EventTarget();
    let editor: Editor | undefined;
    let endEditor = () => {};
    /** The open project as it was saved last. */
    let held: AnimationProject | undefined;
    const requests = countRequests();

    async function saveLocalProject(project: AnimationProject, scope: string): Promise<void> {
      history.record(project, held?.id === project.id ? held : undefined);
      if (editor && held?.id === project.id) held = project;
      await app.saveLocalProject(project, scope);
      history.confirm(project);
    }

    const { studio, clock } = createTestStudio(null, {
      storage,
      device: requests.whileOpen({ ...app, saveLocalProject }),
      server: { ...requests.whileOpen(server, overNetwork), serverOrigin: () => '' },
      surroundings: {
        events,
        origin: () => origin,
        query: () => '',
        fragment: () => '',
        removeFragment() {},
        isVisible: () => true,
        isOffline: () => !network.isOnline,
        closeTopDialog: () => false,
      },
    });

    const endWatch = studio.store.subscribe(({ openWork }, before) => {
      if (openWork === before.openWork) return;
      endEditor();
      editor = undefined;
      held = openWork?.project;
      if (!openWork) return;
      const nextFrame = (step: (now: number) => void) => clock.after(16, () => step(clock.now()));
      const services = { ...studio.editor, clock: { ...clock, nextFrame }, events, isVisible: () => true };
      editor = createEditor(services, openWork.project);
      endEditor = editor.start();
    });
    const endStudio = studio.start();

    return {
      studio,
      clock,
      /** The open project's editor. */
      editor: () => editor,
      isBusy: requests.isBusy,
      records: () => app.listLocalProjects(studio.state.account.scope),
      close() {
        requests.close();
        endWatch();
        endEditor();
        endStudio();
      },
    };
  }
}

/** Lets a page's requests through and counts them. What a closed page has asked for is never answered. */
function countRequests() {
  let isOpen = true;
  let waiting = 0;

  function answer(request: Promise<unknown>): Promise<unknown> {
    waiting++;
    return new Promise((resolve, reject) => {
      const settle = (tell: (result: unknown) => void) => (result: unknown) => {
        waiting--;
        if (isOpen) tell(result);
      };
      request.then(settle(resolve), settle(reject));
    });
  }

  return {
    isBusy: () => waiting > 0,
    close() {
      isOpen = false;
    },
    whileOpen<Service extends object>(
      service: Service,
      send: (operation: string, ask: () => unknown) => unknown = (_, ask) => ask(),
    ): Service {
      const operations = Object.entries(service).map(([name, operation]) => [
        name,
        (...words: unknown[]) =>
          isOpen ? answer(Promise.resolve(send(name, () => operation(...words)))) : new Promise(() => {}),
      ]);
      return Object.fromEntries(operations);
    },
  };
}
