import { AsyncLocalStorage } from 'node:async_hooks';

/** What a host and its game show each other on the page. */
const names = ['mirvo-boot-nativeBridge', 'OvraManager'];

const pages = new AsyncLocalStorage<Record<string, unknown>>();
for (const name of names) {
  Object.defineProperty(globalThis, name, {
    get: () => pages.getStore()?.[name],
    set: (value) => {
      const page = pages.getStore();
      if (page) page[name] = value;
    },
  });
}

/** Games in one process have a page each: whatever `work` starts sees only its own. */
export const onPage = <Result>(page: Record<string, unknown>, work: () => Result): Result =>
  pages.run(page, work);
