import { memoryStore, type TextStore } from '@/base/storage';

/** The browser's own store; one that lasts as long as the page where the browser refuses it. */
export function browserStore(): TextStore {
  try {
    const store = window.localStorage;
    store.setItem('storage-works', '1');
    store.removeItem('storage-works');
    return {
      getItem: (key) => store.getItem(key),
      setItem: (key, value) => store.setItem(key, value),
      removeItem: (key) => store.removeItem(key),
      keys: () => Object.keys(store).sort(),
    };
  } catch (error) {
    console.warn('Nothing is kept on this device:', error);
    return memoryStore();
  }
}
