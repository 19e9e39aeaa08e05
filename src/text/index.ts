export { fill } from './fill';
export { currentTable, nameOfLanguage, selectTable, tableOfLanguage, textOf, watchTexts } from './texts';
