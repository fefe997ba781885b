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
  const database = await open();
  try {
    return await new Promise((resolve, reject) => {
      const transaction = database.transaction(storeName, mode);
      const request = act(transaction.objectStore(storeName));
      // Only the end tells whether there was room for a value.
      transaction.oncomplete = () => resolve(request.result as Result);
      transaction.onabort = () => reject(refusal(transaction));
    });
  } finally {
    database.close();
  }
}

function open(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const opening = indexedDB.open('tqa-db', 1);
    opening.onupgradeneeded = () => opening.result.createObjectStore(storeName);
    opening.onsuccess = () => resolve(opening.result);
    opening.onerror = () => reject(refusal(opening));
  });
}

function refusal({ error }: IDBTransaction | IDBRequest): Error {
  return error ?? new Error('the database refused');
}
