/*
 * Serves the label endpoints, each working on the labels that `own` finds for the calling user.
 * Handlers turn a guid into a label through `findLabel`, which refuses one outside that set, and
 * then change the label object in place, so no separate save follows. New and changed names pass
 * through `requireName`.
 */
import { type Call, Refusal, type Routes } from '../routes.ts';
import { findFile, findMessage } from '../vault/access.ts';
import { addLabel, labelsOf } from '../vault/labels.ts';
import { labelRecord } from '../vault/records.ts';
import { dashed, type Label, vaultOf } from '../vault/Vault.ts';

const own = (call: Call) => labelsOf(vaultOf(call), call.user.emailAddress);

/**
 * The guid defaults to the one in the path; handlers pass it explicitly to look up a parent.
 */
function findLabel(call: Call, guid: unknown = call.params.guid): Label {
  const label = own(call).find((one) => one.guid === dashed(guid));
  if (!label) throw new Refusal('800', 'There is no such label.');
  return label;
}

/** Validates a label name. Trims it, because clients add surrounding whitespace. */
function requireName(call: Call): string {
  const name = `${call.body.name ?? ''}`.trim();
  if (!name) throw new Refusal('928', 'A label needs a name.');
  // Letter case is ignored, so "Clocks" and "clocks" count as the same name.
  const isTaken = own(call).some((one) => one.name.toLowerCase() === name.toLowerCase());
  if (isTaken) throw new Refusal('800', `There is already a label "${name}".`);
  return name;
}

export const labelRoutes: Routes = {
  'GET /labels': (call) => ({ results: own(call).map(labelRecord) }),
  'POST /labels': (call) => {
    const { parentLabelGuid } = call.body;
    // An absent or empty parent guid skips the lookup. An unknown one is refused here, before the
    // label is added.
    const parentGuid = parentLabelGuid && findLabel(call, parentLabelGuid).guid;
    return labelRecord(addLabel(vaultOf(call), call.user.emailAddress, requireName(call), { parentGuid }));
  },
  'PUT /labels/{guid}': (call) => {
    // The left side is evaluated first, so an unknown label is refused before its new name is
    // checked.
    findLabel(call).name = requireName(call);
  },
  'PUT /labels/{guid}/parent': (call) => {
    const { parentLabelGuid } = call.body;
    findLabel(call).parentGuid = parentLabelGuid && findLabel(call, parentLabelGuid).guid;
  },
  'DELETE /labels/{guid}': (call) => {
    const { guid, systemType } = findLabel(call);
    if (systemType) throw new Refusal('800', 'This label belongs to the service.');
    vaultOf(call).labels.delete(guid);
    // Direct children lose their parent, which no longer exists. Labels further down keep theirs.
    for (const label of own(call)) if (label.parentGuid === guid) label.parentGuid = undefined;
  },
  'POST /labels/{guid}/messages/{item}': (call) => {
    findLabel(call).messageGuids.add(findMessage(call, call.params.item).guid);
  },
  'DELETE /labels/{guid}/messages/{item}': (call) => {
    findLabel(call).messageGuids.delete(findMessage(call, call.params.item).guid);
  },
  'POST /labels/{guid}/attachments/{item}': (call) => {
    findLabel(call).fileGuids.add(findFile(call, call.params.item).file.guid);
  },
  'DELETE /labels/{guid}/attachments/{item}': (call) => {
    findLabel(call).fileGuids.delete(findFile(call, call.params.item).file.guid);
  },
};
