export { type Clock, clock, setClock } from './clock';
export { random, randomInt, seededRandom, setRandomSource } from './random';
export { memoryStore, setStorage, storage, type TextStore } from './storage';
