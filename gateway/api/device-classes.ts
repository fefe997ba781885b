import { post } from '../router.ts';
import { deviceClasses } from '../world/devices.ts';

/** Every demander works with all classes. */
post('/api/device/device-class/list', () => deviceClasses);
