/** Addresses of pages and calls hold names and numbers of people. */
const tellingAddresses = ['Breadcrumbs', 'HttpContext'];

/** Sends an error to the service behind the address; its client is loaded with the first error. */
export async function reportCrash(
  dsn: string,
  error: unknown,
  user: Record<string, string | undefined>,
): Promise<void> {
  const { captureException, init, isInitialized, setUser } = await import('@sentry/browser');
  if (!isInitialized()) {
    init({
      dsn,
      environment: 'prod',
      integrations: (all) => all.filter(({ name }) => !tellingAddresses.includes(name)),
    });
  }
  setUser(user);
  captureException(error);
}
