import { setTimeout as wait } from 'node:timers/promises';
import type { AnimationProject } from '#animation/document';
import { createEditor, type Editor } from '#animation/editor';
import { testRooms } from '#animation/editor/testing';
import * as app from '#app';
import { createTestStudio } from '#app/testing';
import { createTestHistory, createTestStorage } from '#platform/testing';
import { countRequests } from './countRequests';
import type { History } from './History';

export type StudioWindow = ReturnType<typeof openWindow>;

type Server = ReturnType<typeof app.browserServices>['server'];

/** What the windows of one browser share. */
export function openBrowser() {
  return {
    origin: `https://${crypto.randomUUID()}.test`,
    storage: createTestStorage({ 'vux-welcome:v1': 'done' }),
    /** How far the device's clock is ahead of the true time. */
    clockAheadMs: 0,
  };
}

/** A window of a browser, with its network and the page that is open in it. */
export function openWindow(name: string, browser: ReturnType<typeof openBrowser>, server: Server, history: History) {
  const network = {
    isOnline: true,
    /** The next project or copy arrives on the server, but nobody hears of it. */
    losesNextAnswer: false,
  };
  const window = {
    name,
    browser,
    network,
    page: openPage(),
    /** The page is gone at once, whatever it was doing. What was on its way arrives, but nobody hears of it. */
    async reload() {
      window.page.close();
      await window.rest();
      window.page = openPage();
    },
    /** The user turns to another window, which saves what was edited in this one. */
    leave: () => window.page.events.dispatchEvent(new Event('blur')),
    comeBack: () => window.page.events.dispatchEvent(new Event('focus')),
    goOnline() {
      network.isOnline = true;
      window.page.clock.pass(2000);
    },
    /** Closes what is open and compares the device with the server. */
    async sync() {
      const { studio, editor } = window.page;
      network.losesNextAnswer = false;
      window.goOnline();
      await window.rest();
      await editor()?.saving.closeEditor();
      await studio.account.refreshAccount();
      await window.rest();
      await studio.library.forceSync(studio.state.account);
      await window.rest();
    },
    /** Waits until the page has nothing on its way any more. */
    async rest() {
      for (let quiet = 0; quiet < 3; quiet++) {
        await wait(1);
        if (window.page.isBusy()) quiet = -1;
      }
    },
  };
  return window;

  async function overNetwork(operation: string, ask: () => unknown): Promise<unknown> {
    if (!network.isOnline) throw new TypeError('Failed to fetch');
    const answer = await ask();
    if (!/^(?:upload|fork)/.test(operation) || !network.losesNextAnswer) return answer;
    network.losesNextAnswer = false;
    throw new TypeError('Failed to fetch');
  }

  function openPage() {
    const events = new EventTarget();
    let editor: Editor | undefined;
    let endEditor = () => {};
    /** The open project as it was saved last. */
    let held: AnimationProject | undefined;
    const copies = new Map<string, AnimationProject>();
    const requests = countRequests();

    async function saveLocalProject(project: AnimationProject, scope: string): Promise<void> {
      // It may be a copy of what the editor holds, which was never saved under its own id.
      if (editor) noteEdit(editor.state.project);
      // One that is made while the user goes on is saved again with what came meanwhile.
      history.record(project, copies.get(project.id));
      copies.set(project.id, project);
      await app.saveLocalProject(project, scope);
      history.confirm(project);
    }

    function saveEditedProject(project: AnimationProject, ...place: [scope: string, madeFrom?: string]) {
      noteEdit(project);
      return app.saveEditedProject(project, ...place);
    }

    function noteEdit(project: AnimationProject): void {
      history.record(project, held?.id === project.id ? held : undefined);
      if (held?.id === project.id) held = project;
    }

    /** A save by the editor, after which the user believes the project to be safe: under its own id, or as a copy. */
    async function confirmed(project: AnimationProject, save: (project: AnimationProject) => Promise<void>) {
      noteEdit(project);
      try {
        await save(project);
      } catch (failure) {
        if (!Object(failure).localSaved) throw failure;
      }
      history.confirm(project);
    }

    const { studio, clock } = createTestStudio(null, {
      storage: browser.storage,
      device: {
        ...requests.whileOpen({ ...app, saveLocalProject, saveEditedProject }),
        damagedProjects: app.damagedProjects,
        watchLocalProjects: app.watchLocalProjects,
        fillSpaceReserve: async () => true,
        letOthersGiveWay: async () => false,
      },
      server: {
        ...requests.whileOpen(server, overNetwork),
        serverOrigin: () => '',
        // The users' pages share one connection here, which would send what one of them does in the name of another.
        expectUser() {},
        hasEndedSession: server.hasEndedSession,
        sentBytes: server.sentBytes,
      },
      surroundings: {
        events,
        origin: () => browser.origin,
        query: () => '',
        fragment: () => '',
        removeFragment() {},
        history: createTestHistory(events),
        isOnPhone: () => false,
        isVisible: () => true,
        isOffline: () => !network.isOnline,
        closeTopDialog: () => false,
        closeMenu: () => false,
        isOutdated: async () => false,
        reload() {},
      },
    });

    const endWatch = studio.store.subscribe(({ openWork }, before) => {
      if (openWork === before.openWork) return;
      // A copy of what was edited may take its place.
      if (editor) history.record(editor.state.project, held);
      held = openWork?.project;
      if (editor && openWork && openWork.project.id === before.openWork?.project.id)
        return editor.document.takeSaved(openWork.project);
      endEditor();
      editor = undefined;
      if (!openWork) return;
      const nextFrame = (step: (now: number) => void) => clock.after(16, () => step(clock.now()));
      const services = {
        ...studio.editor,
        user: null,
        rooms: testRooms,
        onSave: (project: AnimationProject) => confirmed(project, studio.editor.onSave),
        onFlushLocal: (project: AnimationProject) => confirmed(project, studio.editor.onFlushLocal),
        clock: { ...clock, nextFrame },
        events,
        isVisible: () => true,
        endsHiddenPages: () => false,
        tellFault: (fault: Error) => void Promise.reject(fault), // the walk fails by it
        chooseFiles() {},
      };
      editor = createEditor(services, openWork.project);
      endEditor = editor.start();
    });
    const endStudio = studio.start();

    return {
      studio,
      clock,
      events,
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
