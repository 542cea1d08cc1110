import type { ChromeAction } from '#platform';
import type { Studio } from '../Studio';

/** What the commands of the host shell's toolbars do; those that are not for the pages have no row. */
export const chromeReactions: Partial<Record<ChromeAction, (studio: Studio) => unknown>> = {
  'page.home': ({ pages }) => pages.goTo('home'),
  'page.design': ({ pages }) => pages.goTo('design'),
  // The shell's older place for the feed leads to the designs.
  'page.feed': ({ pages }) => pages.goTo('design'),
  'page.community': ({ pages }) => pages.goTo('community'),
  'page.settings': ({ pages }) => pages.goTo('settings'),
  'community.section.works': ({ community }) => community.showSection('works'),
  'community.section.plugins': ({ community }) => community.showSection('plugins'),
  'community.section.addons': ({ community }) => community.showSection('addons'),
  'community.section.kits': ({ community }) => community.showSection('kits'),
  'community.templates': ({ community }) => community.showTab('templates'),
  'community.saved': ({ community }) => community.showTab('saved'),
  'community.yours': ({ community }) => community.showTab('yours'),
  'home.create': ({ projects }) => projects.startNewProject(),
  'home.import': ({ imports }) => imports.chooseFile('project'),
  'home.menu': ({ projects }) => projects.openMainMenu(),
  'account.connect': ({ state, account }) => state.account.user || account.requireLogin(),
};
