export { act, type LongerAct, longerActs } from './longerActs';
export { walkDesign } from './walkDesign';
