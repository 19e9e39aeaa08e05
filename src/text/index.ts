export { fill } from './fill';
export { LocalizedLabel } from './LocalizedLabel';
export { LocalizedPicture } from './LocalizedPicture';
export {
  currentTable,
  nameOfLanguage,
  runAs,
  selectTable,
  tableOfLanguage,
  textOf,
  watchTexts,
} from './texts';
