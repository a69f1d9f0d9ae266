import { provide } from '#app/App';
import { Connectors } from './Connectors';
import { ResourceController } from './ResourceController';

/** Starts the connections to outside accounts. Each provider's code loads on demand. */
export function startConnectors(): () => void {
  const connectors = new Connectors();
  const resourceController = new ResourceController(connectors);
  provide({ resourceController, idProvider: {} });
  return () => {
    resourceController.destroy();
    connectors.destroy();
  };
}
