/** Tooltips of the sheet on security options. */
export const tooltipsSecurity = {
  TRACKLEAF: 'Message Details shows what happens to your message and lets you choose how it is protected.',
  MESSAGE_DETAIL: 'Please send confidential information in a secure message, not in a basic email.',
  SECURITY_OPTIONS: {
    TITLE: {
      REPLY_FREEZE: 'Reply Freeze;',
      REPLYALL_FREEZE: 'Reply All Freeze;',
      FORWARD_FREEZE: 'Forward Freeze;',
      MESSAGE_FREEZE: 'Message Freeze;',
      MESSAGE_EXPIRY: 'Message Expiry',
      SELF_DESTRUCT: 'Self-destruct',
      RECALL_ENABLE: 'Message Recall',
      CONFIDENTIAL: 'Confidential',
      FYEO: 'For Your Eyes Only (FYEO)',
      TRACKING: 'Real-time Tracking',
      SHARED_TRACKING: 'Share Tracking',
      SHARE_TRACKING: 'Share Tracking',
    },
  },
  BASIC_OPTIONS: {
    TRACKING: 'Real-time Tracking is unavailable for basic messages',
    SHARED_TRACKING: 'Share Tracking is unavailable for basic messages',
  },
  BASIC_WARNING: {
    TOOLTIP: {
      TITLE: 'Tips for basic emails',
      CONTENT:
        '<p>Check the email address of the sender, not only the name.</p><p>Do not open links or files that you did not expect.</p><p>Be careful when an email asks you to "act now", to pay or to enter a password.</p>',
    },
    WARNING: 'This is a basic email and could be an impersonation or contain ransomware.',
  },
  GUEST_COMPOSE_OPTIONS: {
    REPLY_FREEZE: {
      ON_TITLE: 'Reply Freeze is activated',
      ON_BODY: 'The recipients cannot reply to this message.',
      OFF_TITLE: 'User Group Restriction',
      OFF_BODY:
        'Your user group is restricted from using this feature.<br/><br/>Reply Freeze prevents the recipients from replying to a message.<br/><br/>If you would like to use Reply Freeze, contact your administrator.',
    },
    REPLYALL_FREEZE: {
      ON_TITLE: 'Reply All Freeze is activated',
      ON_BODY: 'The recipients cannot reply to everyone at once.',
      OFF_TITLE: 'User Group Restriction',
      OFF_BODY:
        'Your user group is restricted from using this feature.<br/><br/>Reply All Freeze prevents the recipients from replying to everyone at once.<br/><br/>If you would like to use Reply All Freeze, contact your administrator.',
    },
    FORWARD_FREEZE: {
      ON_TITLE: 'Forward Freeze is activated',
      ON_BODY: 'The recipients cannot forward this message.',
      OFF_TITLE: 'User Group Restriction',
      OFF_BODY:
        'Your user group is restricted from using this feature.<br/><br/>Forward Freeze prevents the recipients from forwarding a message.<br/><br/>If you would like to use Forward Freeze, contact your administrator.',
    },
    MESSAGE_FREEZE: {
      ON_TITLE: 'Message Freeze is activated',
      ON_BODY: 'The recipients can neither reply to this message nor forward it.',
      OFF_TITLE: 'User Group Restriction',
      OFF_BODY:
        'Your user group is restricted from using this feature.<br/><br/>Message Freeze prevents the recipients from replying to a message and from forwarding it.<br/><br/>If you would like to use Message Freeze, contact your administrator.',
    },
    MESSAGE_EXPIRY: {
      ON_TITLE: 'Message Expiry is activated',
      ON_BODY: 'The recipients cannot open this message after the date shown.',
      OFF_TITLE: 'User Group Restriction',
      OFF_BODY:
        'Your user group is restricted from using this feature.<br/><br/>Message Expiry sets the date after which the recipients can no longer open a message.<br/><br/>If you would like to use Message Expiry, contact your administrator.',
    },
    SELF_DESTRUCT: {
      ON_TITLE: 'Self-destruct is activated',
      ON_BODY: 'Each recipient can open this message only once.',
      OFF_TITLE: 'User Group Restriction',
      OFF_BODY:
        'Your user group is restricted from using this feature.<br/><br/>With Self-destruct, each recipient can open a message only once.<br/><br/>If you would like to use Self-destruct, contact your administrator.',
    },
    CONFIDENTIAL: {
      ON_TITLE: 'User Group Restriction',
      ON_BODY:
        'Your user group is restricted from using this feature.<br/><br/>The recipients enter their account password each time they open this message.<br/><br/>If you would like to use Confidential, contact your administrator.',
      OFF_TITLE: 'User Group Restriction',
      OFF_BODY:
        'Your user group is restricted from using this feature.<br/><br/>With Confidential, the recipients enter their account password each time they open a message.<br/><br/>If you would like to use Confidential, contact your administrator.',
    },
    FYEO: {
      ON_TITLE: 'User Group Restriction',
      ON_BODY:
        'Your user group is restricted from using this feature.<br/><br/>The recipients need the PIN set by the sender to open this message.<br/><br/>If you would like to use FYEO, contact your administrator.',
      OFF_TITLE: 'User Group Restriction',
      OFF_BODY:
        'Your user group is restricted from using this feature.<br/><br/>FYEO (For Your Eyes Only) protects a message with a PIN that you give to its recipients.<br/><br/>If you would like to use FYEO, contact your administrator.',
    },
    TRACKING: {
      ON_TITLE: 'User Group Restriction',
      ON_BODY:
        'Your user group is restricted from making changes to this setting.<br/><br/>You can see who has retrieved, replied to, forwarded, printed or deleted this message, and when.<br/><br/>If you would like to change Real-time Tracking, contact your administrator.',
      OFF_TITLE: 'Real-time Tracking is deactivated',
      OFF_BODY: 'You cannot see what happens to this message after it is sent.',
      DISABLED_TITLE: 'User Group Restriction',
      DISABLED_BODY:
        'Your user group is restricted from making changes to this setting.<br/><br/>Real-time Tracking shows who has retrieved, replied to, forwarded, printed or deleted a message, and when.<br/><br/>If you would like to use Real-time Tracking, contact your administrator.',
    },
    SHARED_TRACKING: {
      ON_TITLE: 'User Group Restriction',
      ON_BODY:
        'Your user group is restricted from making changes to this setting.<br/><br/>The recipients see the tracking results of this message too.<br/><br/>If you would like to change Share Tracking, contact your administrator.',
      OFF_TITLE: 'Share Tracking is deactivated',
      OFF_BODY: 'Only the sender sees the tracking results of this message.',
      DISABLED_TITLE: 'User Group Restriction',
      DISABLED_BODY:
        'Your user group is restricted from making changes to this setting.<br/><br/>With Share Tracking, the recipients see the tracking results too.<br/><br/>If you would like to use Share Tracking, contact your administrator.',
    },
    CAMPAIGN_TRACKING: {
      ON_TITLE: 'Real-time Tracking is activated',
      ON_BODY:
        'You can see who has retrieved, replied to, forwarded, printed or deleted the messages of this campaign, and when.',
      OFF_TITLE: 'Real-time Tracking is deactivated',
      OFF_BODY: 'You cannot see what happens to the messages of this campaign after they are sent.',
    },
    CAMPAIGN_SHARED_TRACKING: {
      ON_TITLE: 'Share Tracking is activated',
      ON_BODY: 'The recipients see the tracking results of their message too.',
      OFF_TITLE: 'Share Tracking is deactivated',
      OFF_BODY: 'Only you see the tracking results of this campaign.',
    },
    ESIGNATURE_DEADLINE: {
      ON_TITLE: 'User Group Restriction',
      ON_BODY:
        'Your user group is restricted from making changes to this setting.<br/><br/>A deadline sets the date by which your documents must be signed.<br/><br/>If you would like to change the deadline, contact your administrator.',
      OFF_TITLE: 'User Group Restriction',
      OFF_BODY:
        'Your user group is restricted from using this feature.<br/><br/>A deadline sets the date by which your documents must be signed.<br/><br/>If you would like to set a deadline, contact your administrator.',
      SECURE_EMAIL_OFF_TITLE: 'User Group Restriction',
      SECURE_EMAIL_OFF_BODY:
        'Your user group is restricted from using this feature.<br/><br/>A deadline sets the date by which your documents must be signed.<br/><br/>If you would like to set a deadline, contact your administrator.',
    },
    ESIGNATURE_REMINDER: {
      ON_TITLE: 'User Group Restriction',
      ON_BODY:
        'Your user group is restricted from making changes to this setting.<br/><br/>Reminders tell the recipients by email that documents are awaiting their signature.<br/><br/>If you would like to change reminders, contact your administrator.',
      OFF_TITLE: 'User Group Restriction',
      OFF_BODY:
        'Your user group is restricted from using this feature.<br/><br/>Reminders tell the recipients by email that documents are awaiting their signature.<br/><br/>If you would like to use reminders, contact your administrator.',
      SECURE_EMAIL_OFF_TITLE: 'User Group Restriction',
      SECURE_EMAIL_OFF_BODY:
        'Your user group is restricted from using this feature.<br/><br/>Reminders tell the recipients by email that documents are awaiting their signature.<br/><br/>If you would like to use reminders, contact your administrator.',
    },
  },
  COMPOSE_OPTIONS: {
    REPLY_FREEZE: {
      ON_TITLE: 'Reply Freeze is activated',
      ON_BODY: 'The recipients cannot reply to this message.',
      OFF_TITLE: 'Reply Freeze is deactivated',
      OFF_BODY: 'The recipients can reply to this message. Turn on <strong>Reply Freeze</strong> to prevent replies.',
      SECURE_EMAIL_OFF_TITLE: 'Reply Freeze is disabled',
      SECURE_EMAIL_OFF_BODY:
        'Reply Freeze prevents the recipients from replying to a message.<br/><br/>Contact your administrator to enable Reply Freeze.',
    },
    REPLYALL_FREEZE: {
      ON_TITLE: 'Reply All Freeze is activated',
      ON_BODY: 'The recipients cannot reply to everyone at once.',
      OFF_TITLE: 'Reply All Freeze is deactivated',
      OFF_BODY:
        'The recipients can reply to everyone at once. Turn on <strong>Reply All Freeze</strong> to prevent this.',
    },
    FORWARD_FREEZE: {
      ON_TITLE: 'Forward Freeze is activated',
      ON_BODY: 'The recipients cannot forward this message.',
      OFF_TITLE: 'Forward Freeze is deactivated',
      OFF_BODY: 'The recipients can forward this message. Turn on <strong>Forward Freeze</strong> to prevent this.',
      SECURE_EMAIL_OFF_TITLE: 'Forward Freeze is disabled',
      SECURE_EMAIL_OFF_BODY:
        'Forward Freeze prevents the recipients from forwarding a message.<br/><br/>Contact your administrator to enable Forward Freeze.',
    },
    MESSAGE_FREEZE: {
      ON_TITLE: 'Message Freeze is activated',
      ON_BODY: 'The recipients can neither reply to this message nor forward it.',
      OFF_TITLE: 'Message Freeze is now deactivated',
      OFF_BODY:
        'The recipients can reply to this message and forward it. Turn on <strong>Message Freeze</strong> to prevent both.',
      DISABLE_TITLE: 'Message Expiry is disabled',
      DISABLE_BODY: 'Message Expiry is disabled',
    },
    MESSAGE_EXPIRY: {
      ON_TITLE: 'Message Expiry is activated',
      ON_BODY: 'The recipients cannot open this message after the date shown.',
      OFF_TITLE: 'Message Expiry is deactivated',
      OFF_BODY:
        'The recipients can open this message at any time. Turn on <strong>Message Expiry</strong> to set a last date.',
      DISABLE_TITLE: 'Message Expiry is disabled',
      DISABLE_BODY:
        'Message Expiry sets the date after which the recipients can no longer open a message.<br/><br/>Contact your administrator to enable Message Expiry.',
    },
    SELF_DESTRUCT: {
      ON_TITLE: 'Self-destruct is activated',
      ON_BODY: 'Each recipient can open this message only once.',
      OFF_TITLE: 'Self-destruct is deactivated',
      OFF_BODY:
        'The recipients can open this message as often as they like. Turn on <strong>Self-destruct</strong> to allow it only once.',
      DISABLE_TITLE: 'Self-destruct is disabled',
      DISABLE_BODY:
        'With Self-destruct, each recipient can open a message only once.<br/><br/>Contact your administrator to enable Self-destruct.',
    },
    CONFIDENTIAL: {
      ON_TITLE: 'Confidential is activated',
      ON_BODY: 'The recipients enter their account password each time they open this message.',
      OFF_TITLE: 'Confidential is deactivated',
      OFF_BODY:
        'The recipients can open this message without entering their password again. Turn on <strong>Confidential</strong> to ask for it each time.',
      SECURE_EMAIL_OFF_TITLE: 'Confidential is disabled',
      SECURE_EMAIL_OFF_BODY:
        'With Confidential, the recipients enter their account password each time they open a message.<br/><br/>Contact your administrator to enable Confidential.',
    },
    FYEO: {
      ON_TITLE: 'FYEO is activated',
      ON_BODY:
        'The recipients need the PIN set by the sender to open this message.<br/>Additional security includes:<br>> Files and documents cannot be shared<br>> Files and documents cannot be downloaded<br>> Files and documents cannot be printed<br>> The PIN is needed again before signing<br/> <br/>The PIN is not sent with the message.',
      OFF_TITLE: 'FYEO is deactivated',
      OFF_BODY:
        'The recipients can open this message without a PIN. Turn on <strong>FYEO</strong> to protect it with one.',
      SECURE_EMAIL_OFF_TITLE: 'FYEO is disabled',
      SECURE_EMAIL_OFF_BODY:
        'FYEO (For Your Eyes Only) protects a message with a PIN that you give to its recipients.<br/>Additional security includes:<br>> The message cannot be forwarded<br>> Files and documents cannot be shared<br>> Files and documents cannot be downloaded<br>> Files and documents cannot be printed<br>> The PIN is needed again before signing<br/><br/>Contact your administrator to enable FYEO.',
    },
    TRACKING: {
      ON_TITLE: 'Real-time Tracking is activated',
      ON_BODY: 'You can see who has retrieved, replied to, forwarded, printed or deleted this message, and when.',
      OFF_TITLE: 'Real-time Tracking is deactivated',
      OFF_BODY:
        'You cannot see what happens to this message after it is sent. Turn on <strong>Real-time Tracking</strong> to follow it.',
      SECURE_EMAIL_OFF_TITLE: 'Real-time Tracking is disabled',
      SECURE_EMAIL_OFF_BODY:
        'Real-time Tracking shows who has retrieved, replied to, forwarded, printed or deleted a message, and when.<br/><br/>Contact your administrator to enable Real-time Tracking.',
    },
    SHARED_TRACKING: {
      ON_TITLE: 'Share Tracking is activated',
      ON_BODY: 'The recipients see the tracking results of this message too.',
      OFF_TITLE: 'Share Tracking is deactivated',
      OFF_BODY:
        'Only you see the tracking results of this message. Turn on <strong>Share Tracking</strong> to show them to the recipients.',
      SECURE_EMAIL_OFF_TITLE: 'Share Tracking is disabled',
      SECURE_EMAIL_OFF_BODY:
        'With Share Tracking, the recipients see the tracking results too.<br/><br/>Contact your administrator to enable Share Tracking.',
      TRACKING_OFF_BODY: 'Not available when Real-time Tracking is disabled.',
    },
    CAMPAIGN_TRACKING: {
      ON_TITLE: 'Real-time Tracking is activated',
      ON_BODY:
        'You can see who has retrieved, replied to, forwarded, printed or deleted the messages of this campaign, and when.',
      OFF_TITLE: 'Real-time Tracking is deactivated',
      OFF_BODY: 'You cannot see what happens to the messages of this campaign after they are sent.',
    },
    CAMPAIGN_SHARED_TRACKING: {
      ON_TITLE: 'Share Tracking is activated',
      ON_BODY: 'The recipients see the tracking results of their message too.',
      OFF_TITLE: 'Share Tracking is deactivated',
      OFF_BODY: 'Only you see the tracking results of this campaign.',
    },
    ESIGNATURE_DEADLINE: {
      ON_TITLE: 'Deadline is activated',
      ON_BODY: 'Your documents must be signed by the date shown.',
      OFF_TITLE: 'Deadline is deactivated',
      OFF_BODY: 'Your documents can be signed at any time. Turn on <b>Deadline</b> to set a last date.',
      SECURE_EMAIL_OFF_TITLE: 'Deadline is disabled',
      SECURE_EMAIL_OFF_BODY:
        'A deadline sets the date by which your documents must be signed.<br/><br/>Contact your administrator to enable Deadline.',
    },
    ESIGNATURE_REMINDER: {
      ON_TITLE: 'Reminders is activated',
      ON_BODY:
        'Recipients in the TO: field will receive automatic email notifications as a reminder that documents are awaiting their signature. <br/><br/>After {1} days, reminders will begin sending every {2} days for a maximum of {3} days.',
      OFF_TITLE: 'Reminders is deactivated',
      OFF_BODY: 'The recipients are not reminded that documents are awaiting their signature.',
      SECURE_EMAIL_OFF_TITLE: 'Reminders is disabled',
      SECURE_EMAIL_OFF_BODY:
        'Reminders tell the recipients by email that documents are awaiting their signature.<br/><br/>Contact your administrator to enable Reminders.',
    },
  },
  READ_OPTIONS: {
    REPLY_FREEZE: {
      ON_TITLE: 'Reply Freeze is activated',
      ON_BODY: 'This message cannot be replied to.',
      OFF_TITLE: 'Reply Freeze is deactivated',
      OFF_BODY: 'You can reply to this message.',
      SECURE_EMAIL_OFF_TITLE: 'Reply Freeze is disabled',
      SECURE_EMAIL_OFF_BODY:
        'Reply Freeze prevents the recipients from replying to a message.<br/><br/>Contact your administrator to enable Reply Freeze.',
    },
    REPLYALL_FREEZE: {
      ON_TITLE: 'Reply All Freeze is activated',
      ON_BODY: 'You cannot reply to everyone at once.',
      OFF_TITLE: 'Reply All Freeze is deactivated',
      OFF_BODY: 'You can use “Reply All” for this message.',
    },
    FORWARD_FREEZE: {
      ON_TITLE: 'Forward Freeze is activated',
      ON_BODY: 'This message cannot be forwarded.',
      OFF_TITLE: 'Forward Freeze is deactivated',
      OFF_BODY: 'You can forward this message.',
      SECURE_EMAIL_OFF_TITLE: 'Forward Freeze is disabled',
      SECURE_EMAIL_OFF_BODY:
        'Forward Freeze prevents the recipients from forwarding a message.<br/><br/>Contact your administrator to enable Forward Freeze.',
    },
    MESSAGE_FREEZE: {
      ON_TITLE: 'Message Freeze is activated',
      ON_BODY: 'This message can be neither replied to nor forwarded.',
      OFF_TITLE: 'Message Freeze is deactivated',
      OFF_BODY: 'You can reply to this message and forward it.',
      DISABLE_TITLE: 'Message Freeze is disabled',
      DISABLE_BODY: 'Message Freeze is disabled.',
    },
    MESSAGE_EXPIRY: {
      ON_TITLE: 'Message Expiry is activated',
      ON_BODY:
        'The sender has set an expiry date for this message.<br/><br/>After this date, nobody but the sender can open the message.',
      OFF_TITLE: 'Message Expiry is deactivated',
      OFF_BODY:
        'The sender has not set an expiry date for this message.<br/><br/>Message Expiry sets the date after which the recipients can no longer open a message.',
      DISABLE_TITLE: 'Message Expiry is disabled',
      DISABLE_BODY:
        'Message Expiry sets the date after which the recipients can no longer open a message.<br/><br/>Contact your administrator to enable Message Expiry.',
    },
    SELF_DESTRUCT: {
      ON_TITLE: 'Self-destruct is activated',
      ON_BODY: 'The sender has set this message to self-destruct.<br/><br/>You can open it only once.',
      OFF_TITLE: 'Self-destruct is deactivated',
      OFF_BODY:
        'The sender has not set this message to self-destruct.<br/><br/>With Self-destruct, each recipient can open a message only once.',
      SECURE_EMAIL_OFF_TITLE: 'Self-destruct is disabled',
      SECURE_EMAIL_OFF_BODY:
        'With Self-destruct, each recipient can open a message only once.<br/><br/>Contact your administrator to enable Self-destruct.',
    },
    CONFIDENTIAL: {
      ON_TITLE: 'Confidential is activated',
      ON_BODY: 'You need to enter your account password each time you open this message.',
      OFF_TITLE: 'Confidential is deactivated',
      OFF_BODY: 'You do not need to enter your password again to open this message.',
      SECURE_EMAIL_OFF_TITLE: 'Confidential is disabled',
      SECURE_EMAIL_OFF_BODY:
        'With Confidential, the recipients enter their account password each time they open a message.<br/><br/>Contact your administrator to enable Confidential.',
    },
    FYEO: {
      ON_TITLE: 'FYEO is activated',
      ON_BODY:
        'The recipients need the PIN set by the sender to open this message.<br/>Additional security includes:<br>> Files and documents cannot be shared<br>> Files and documents cannot be downloaded<br>> Files and documents cannot be printed<br>> The PIN is needed again before signing<br/> <br/>The PIN is not sent with the message.',
      OFF_TITLE: 'FYEO is deactivated',
      OFF_BODY:
        'FYEO (For Your Eyes Only) protects a message with a PIN that you give to its recipients.<br/>Additional security includes:<br>> The message cannot be forwarded<br>> Files and documents cannot be shared<br>> Files and documents cannot be downloaded<br>> Files and documents cannot be printed<br>> The PIN is needed again before signing<br/><br/>Contact your administrator to enable FYEO.',
      SECURE_EMAIL_OFF_TITLE: 'FYEO is disabled',
      SECURE_EMAIL_OFF_BODY:
        'FYEO (For Your Eyes Only) protects a message with a PIN that you give to its recipients.<br/>Additional security includes:<br>> The message cannot be forwarded<br>> Files and documents cannot be shared<br>> Files and documents cannot be downloaded<br>> Files and documents cannot be printed<br>> The PIN is needed again before signing<br/><br/>Contact your administrator to enable FYEO.',
    },
    TRACKING: {
      ON_TITLE: 'Real-time Tracking is activated',
      ON_BODY:
        'The sender can see who has retrieved, replied to, forwarded, printed or deleted this message, and when.',
      OFF_TITLE: 'Real-time Tracking is deactivated',
      OFF_BODY: 'Nobody can see what happens to this message.',
      SECURE_EMAIL_OFF_TITLE: 'Real-time Tracking is disabled',
      SECURE_EMAIL_OFF_BODY:
        'Real-time Tracking allows the sender of a message to see who has read or interacted with it. <br/><br/>Contact your administrator to enable Real-time Tracking.',
    },
    SHARED_TRACKING: {
      ON_TITLE: 'Share Tracking is activated',
      ON_BODY: 'Everyone who received this message can see its tracking results.',
      OFF_TITLE: 'Share Tracking is deactivated',
      OFF_BODY: 'Only the sender can see the tracking results of this message.',
      SECURE_EMAIL_OFF_TITLE: 'Share Tracking is disabled',
      SECURE_EMAIL_OFF_BODY:
        'Share Tracking allows the sender to decide if all recipients should be able to see who has read or interacted with the messsage. <br/><br/>Contact your administrator to enable Share Tracking.',
    },
    CAMPAIGN_TRACKING: {
      ON_TITLE: 'Real-time Tracking is activated',
      ON_BODY:
        'The sender can see who has retrieved, replied to, forwarded, printed or deleted the messages of this campaign, and when.',
      OFF_TITLE: 'Real-time Tracking is deactivated',
      OFF_BODY: 'Nobody can see what happens to the messages of this campaign.',
    },
    CAMPAIGN_SHARED_TRACKING: {
      ON_TITLE: 'Share Tracking is activated',
      ON_BODY: 'The recipients see the tracking results of their message too.',
      OFF_TITLE: 'Share Tracking is deactivated',
      OFF_BODY: 'Only the sender can see the tracking results of this campaign.',
    },
    ESIGNATURE_DEADLINE: {
      ON_TITLE: 'Deadline is activated',
      ON_BODY:
        'The sender has set a deadline for the documents of this message.<br/><br/>After this date, they can no longer be signed.',
      OFF_TITLE: 'Deadline is deactivated',
      OFF_BODY:
        'The sender has not set a deadline for the documents of this message.<br/><br/>A deadline sets the date by which your documents must be signed.',
      SECURE_EMAIL_OFF_TITLE: 'Deadline is currently disabled',
      SECURE_EMAIL_OFF_BODY:
        'A deadline sets the date by which your documents must be signed.<br/><br/>Contact your administrator to enable Deadline.',
    },
    ESIGNATURE_REMINDER: {
      ON_TITLE: 'Reminders is activated',
      ON_BODY:
        'The sender has set reminders for this message.<br/><br/>Reminders tell the recipients by email that documents are awaiting their signature.',
      OFF_TITLE: 'Reminders is deactivated',
      OFF_BODY:
        'The sender has not set reminders for this message.<br/><br/>Reminders tell the recipients by email that documents are awaiting their signature.',
      SECURE_EMAIL_OFF_TITLE: 'Reminders is disabled',
      SECURE_EMAIL_OFF_BODY:
        'Reminders tell the recipients by email that documents are awaiting their signature.<br/><br/>Contact your administrator to enable Reminders.',
    },
  },
  SECURE_MESSAGE_TOGGLE: {
    COMPOSE: {
      MESSAGE: 'Secure Message functionality cannot be disabled for this message',
      OUTLOOK_SECURE: 'Click to make this message unsecure',
      OUTLOOK_UNSECURE: 'Click to make this message secure',
      GOOGLE_SECURE: 'Click to make this message unsecure',
      GOOGLE_UNSECURE: 'Click to make this message secure',
    },
    READ: {
      SECURE: 'Secure Message functionality cannot be disabled for this message',
      UNSECURE: 'This is an unsecure message',
    },
  },
  SECURE_CAMPAIGN_TOGGLE: {
    COMPOSE: {
      CAMPAIGN: 'Secure Campaign functionality cannot be disabled for this campaign',
    },
    READ: {
      SECURE: 'Secure Campaign functionality cannot be disabled for this campaign',
    },
  },
};
