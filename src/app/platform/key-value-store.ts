const storeName = 'values';

/** Small values that outlive the app, in the phone's own database "tqa-db". */
export const keyValueStore = {
  async get<Value>(key: string): Promise<Value | undefined> {
    return request<Value | undefined>('readonly', (store) => store.get(key));
  },
  async keys(): Promise<IDBValidKey[]> {
    return request('readonly', (store) => store.getAllKeys());
  },
  async set(key: string, value: unknown): Promise<void> {
    await request('readwrite', (store) => store.put(value, key));
  },
  async remove(key: string): Promise<void> {
    await request('readwrite', (store) => store.delete(key));
  },
};

async function request<Result>(
  mode: IDBTransactionMode,
  act: (store: IDBObjectStore) => IDBRequest,
): Promise<Result> {
  const opening = indexedDB.open('tqa-db', 1);
  opening.onupgradeneeded = () => opening.result.createObjectStore(storeName);
  const database = await result<IDBDatabase>(opening);
  try {
    return await result<Result>(act(database.transaction(storeName, mode).objectStore(storeName)));
  } finally {
    database.close();
  }
}

function result<Result>(request: IDBRequest): Promise<Result> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result as Result);
    request.onerror = () => reject(request.error ?? new Error('the database refused'));
  });
}
