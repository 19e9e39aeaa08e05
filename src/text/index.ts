export { fill } from './fill';
export { LocalizedLabel } from './LocalizedLabel';
export { LocalizedPicture } from './LocalizedPicture';
export { ofLanguage } from './ofLanguage';
export {
  currentTable,
  nameOfLanguage,
  runAs,
  selectTable,
  tableOfLanguage,
  textOf,
  watchTexts,
} from './texts';
