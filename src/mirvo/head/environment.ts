import { flags } from '@/base/flags';
import { platform } from '../platform';

const tests = {
  web: () => platform.isPage() && !platform.hasNativeBridge(),
  scriptServer: () => platform.isScriptServer(),
  engineNative: () => platform.hasNativeBridge(),
};
type Test = keyof typeof tests;

const answers = new Map<Test, boolean>();
let builtForWeb = false;

function ask(test: Test): boolean {
  if (builtForWeb) return test === 'web';
  let answer = answers.get(test);
  if (answer === undefined) {
    answer = tests[test]();
    answers.set(test, answer);
  }
  return answer;
}

/** Forgets the answers. A later change of the web flag doesn't change what the framework was loaded as. */
export function startEnvironment(): void {
  answers.clear();
  builtForWeb = flags._QV_COMPILE_IN_WEB_;
}

/** A web page, not held by the Android application. */
export const QvCurrentContextIsWeb = () => ask('web');
export const QvCurrentContextIsScriptServer = () => ask('scriptServer');
/** Inside the Android application. */
export const QvCurrentContextIsEngineNative = () => ask('engineNative');
/** Inside the runtime host of an engine vendor: our engine has none. */
export const QvCurrentContextIsEngineRuntime = () => false;
