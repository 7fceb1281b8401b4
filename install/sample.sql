-- A few parties and item names to begin with, for the disk whose serial number is :serial. Only while no invoice is
-- there: disks may also be made in place of lost ones.
INSERT OR IGNORE INTO QTNSRSBH (NSRLX, NSRSBH, NSRMC, SKPBH) SELECT * FROM (VALUES
    ('1', '210202000000021', '大连示例煤炭公司', :serial),
    ('1', '230103000000035', '哈尔滨示例粮油公司', :serial),
    ('2', '110105000000048', '北京示例建材公司', :serial),
    ('2', '370202000000052', '青岛示例水产公司', :serial),
    ('4', '120101000000066', '天津示例商贸公司', :serial))
    WHERE NOT EXISTS (SELECT 1 FROM BDQMRLXVDCNZK);
INSERT OR IGNORE INTO QTXMLB (XMFL, XMMC, SKPBH) SELECT * FROM (VALUES
    ('011', '煤炭', :serial),
    ('011', '粮食', :serial),
    ('011', '建材', :serial),
    ('011', '冷冻水产', :serial),
    ('012', '装卸费', :serial),
    ('012', '保险费', :serial),
    ('012', '仓储费', :serial))
    WHERE NOT EXISTS (SELECT 1 FROM BDQMRLXVDCNZK);
