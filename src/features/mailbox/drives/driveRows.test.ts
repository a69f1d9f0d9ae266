import { expect, it } from 'vitest';
import { driveRows } from './driveRows';

const report = { id: '1', name: 'Q1.report.XLSX', createdBy: { user: { displayName: 'Wanda' } }, driveName: 'Sales' };
const readme = { id: '2', name: 'README', createdBy: { application: { displayName: 'Backup' } } };

it('names the creator in OneDrive, and the library in SharePoint', () => {
  expect(driveRows([report, readme], 'onedrive')).toMatchObject([
    { guid: '1', name: 'Wanda', fileType: 'XLSX' },
    { guid: '2', name: '', fileType: 'README' },
  ]);
  expect(driveRows([report], 'sharepoint')).toMatchObject([{ type: 'sharepoint', uploader: 'Sales' }]);
});

it('searches the file names without regard to case', () => {
  expect(driveRows([report, readme], 'onedrive', ' Read')).toMatchObject([{ guid: '2' }]);
});

it('shows one prompt to connect, even during a search', () => {
  const prompt = { connect: true, subject: 'Connect' } as const;
  expect(driveRows([prompt, prompt], 'onedrive', 'lease')).toMatchObject([{ type: 'connect', subject: 'Connect' }]);
});
