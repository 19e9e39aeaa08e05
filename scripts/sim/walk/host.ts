import { enterApp } from '../../../tests/login/hosts';

/** The application that the game runs in. */
export const host = enterApp();
